#pragma once

/// Registers flying rewards, the reward box and the celebration of new land for templates and test scripts.
void StartRewards();
