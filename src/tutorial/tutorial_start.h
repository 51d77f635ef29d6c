#pragma once

/// Registers the tutorials' windows, and adds the commands of test scripts for tutorials:
///
///     do tutorials all|small          lets tutorials begin; goes before `wait loaded`. Otherwise none begins
///     get tutorial                    save name and state of the one that runs; "heard": what the event bus was told
///     wait tutorial STATE             waits for a state of the tutorial that runs; 0 for no tutorial
///     wait finger ; tap-at finger     taps where the finger points; for a recipe: `drag-at finger spotlight 0.3`
///     do tutorial on|off [STEP]       only makes the game believe that a tutorial runs
///     do main-tutorial complete|incomplete
///     get comic                       the frame that the comic of `do comic` shows
void StartTutorial();
