#pragma once

/// Registers the windows of purchases and videos, and what drives do to them:
///
///     do offer 13 [SECONDS]               # an offer, sale or piggy bank begins, and ends in so many seconds
///     do banner 3 [SECONDS]               # the same for a banner of the hub
///     do start-gift 1 [SECONDS]           # the same for a timed gift; also: do food-video 45
///     do offers quiet|shown               # whether they open their window; otherwise as `do gifts` says
///     do buy-offer 2 [ITEM]               # as its buy button does; then: tap AppStoreSheet/pay
///     do app-store pay                    # without the sheet; see `SimulatedAppStore::Behaviour`
///     do video watched [COUNT]            # so many videos are ready; see `SimulatedAdvertiser::Behaviour`
///     get offer 13 ; get offers ; get app-store ; get videos ; get payer
void StartMonetisation();
