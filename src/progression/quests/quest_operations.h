#pragma once

/// Registers the commands of test scripts for quests, and for the search behind the "Find" buttons:
///
///     get quests ; get quest 82          # the quests' ids by state; the record of one
///     do quests quiet|shown              # whether quests may open their windows
///     do start-quest 86                  # finishes all quests above it, unpaid; a dialog quest plays
///     do force-quest 86                  # as the developers' console does, which leaves the others as they are
///     do skip-quest 86 [MISSION]         # as the skip button does
///     do collect-quest 86                # as the reward window's button does
///     do add-quest 900 ReadyCraft Crafting=30 need=2 BuyFromShop Target=57,58      # made up, until the next load
///     do no-quests                       # no quest is current any more
///     do publish VisitFriend ; do publish FinishQuest 94 ; do publish ReadyCraft 31       # only the event
///     do publish DeliverOrder 302 5      # five orders delivered
///     do find ReadyUpgrade Target=57 Level=2 ; do find-material 9
///
/// A mission is written as its event's name, followed by members as the design data spells them.
void StartQuestOperations();
