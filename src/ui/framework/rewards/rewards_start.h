#pragma once

/// Makes flying rewards, the reward box and the celebration known to templates and test scripts.
void StartRewards();
