#pragma once

/// Registers the windows of friends and visits.
void StartSocial();
