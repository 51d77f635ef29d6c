#pragma once

// Includes the windows that sell something.

#include "ui/offers/bank/bank_v2_window.h"
#include "ui/offers/food_ads_video_window.h"
#include "ui/offers/popups/pop_up_offer_window.h"
