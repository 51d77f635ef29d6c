#pragma once

/// Registers the tutorials' windows, and for drives:
///
///     do tutorials all|small          before `wait loaded`: otherwise a drive has done them all (`Doorkeeper`)
///     get tutorial                    save name and state of the one that runs; "heard": what the bus was told
///     wait tutorial STATE             0 for none
///     wait finger ; tap-at finger     follows the finger; a recipe goes `drag-at finger spotlight 0.3`, to the middle
///     do tutorial on|off [STEP]       only makes the game believe that one runs
///     do main-tutorial complete|incomplete
///     get comic                       the frame that the comic of `do comic` shows
void StartTutorial();
