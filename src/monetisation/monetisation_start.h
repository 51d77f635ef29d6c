#pragma once

/// Registers the windows of purchases and videos, and the commands with which test scripts control them:
///
///     do offer 13 [SECONDS]               # an offer, sale or piggy bank begins, and ends in so many seconds
///     do banner 3 [SECONDS]               # the same for a banner in the hub of gifts and offers
///     do start-gift 1 [SECONDS]           # the same for a timed gift; also: do food-video 45
///     do offers quiet|shown               # whether offers open windows by themselves; see `Doorkeeper`
///     do buy-offer 2 [ITEM]               # as the offer's buy button does; then: tap AppStoreSheet/pay
///     do app-store pay                    # pays without the sheet; see `SimulatedAppStore::Behaviour`
///     do video watched [COUNT]            # so many videos are ready; see `SimulatedAdvertiser::Behaviour`
///     get offer 13 ; get offers ; get app-store ; get videos ; get payer
void StartMonetisation();
