#pragma once

/// Makes camera and taps ready, before the start scene is made: their components for templates, and what drives can ask
/// and do with the view.
void StartInteraction();
