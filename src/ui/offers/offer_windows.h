#pragma once

// The windows that sell, for those who open them.

#include "ui/offers/bank/bank_v2_window.h"
#include "ui/offers/food_ads_video_window.h"
#include "ui/offers/popups/pop_up_offer_window.h"
