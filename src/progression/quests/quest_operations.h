#pragma once

/// Registers what drives do to quests and to the search:
///
///     get quests ; get quest 82          # the ids by state; one record
///     do quests quiet|shown              # see `Doorkeeper`
///     do start-quest 86                  # all above it is finished, unpaid; a dialog quest plays
///     do force-quest 86                  # the console's way, which leaves the others as they are
///     do skip-quest 86 [MISSION]         # as the skip button does
///     do collect-quest 86                # as the reward window's button does
///     do add-quest 900 ReadyCraft Crafting=30 need=2 BuyFromShop Target=57,58      # made up, until the next load
///     do no-quests                       # none is current
///     do publish VisitFriend ; do publish FinishQuest 94 ; do publish ReadyCraft 31       # only tells of it
///     do publish DeliverOrder 302 5      # of five orders
///     do find ReadyUpgrade Target=57 Level=2 ; do find-material 9
///
/// A mission is its event's name, followed by members as the design data spells them.
void StartQuestOperations();
