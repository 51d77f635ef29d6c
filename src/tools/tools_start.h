#pragma once

/// Lets test scripts and developers look at the design data that the game has loaded:
///
///     get design QuestDataModel 3        the record, and the texts that it names
///     get kind 300 1                     the record of a building of level 1
///     get kind 300 top level Capacity    only a part of the answer
///     do map 1 brannock.png              paints a world's territories, with their outlines
///
/// They can also use the developers' console:
///
///     do option ShowSidsInTitles on      sets an option of the console, or presses its button: do option OpenZone
///     get options Stock                  the values of a category
void StartTools();
