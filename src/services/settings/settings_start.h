#pragma once

/// Registers the settings, the support form, the rating and the privacy window, and for test scripts:
///
///     do privacy asked|accepted     before `wait loaded`; see `Doorkeeper`
///     do ask-rating                 asks for a rating as the story does
///     get settings                  volumes, graphics, switches, language, name, clipboard, terms and rating
void StartSettings();
