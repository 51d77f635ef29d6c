#pragma once

/// Registers the components of the camera and of taps for templates, and the commands with which test scripts look at
/// the view and aim it. Called before the start scene is made.
void StartInteraction();
