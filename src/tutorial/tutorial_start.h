#pragma once

/// Lets drives say where the tutorial stands.
void StartTutorial();
