#pragma once

/// Makes flying rewards, the reward box and the celebration of new land known to templates and test scripts.
void StartRewards();
