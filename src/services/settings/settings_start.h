#pragma once

/// Registers the settings, the support form, the rating and the privacy window, and for drives:
///
///     do privacy asked|accepted     before `wait loaded`; see `Doorkeeper`
///     do ask-rating                 as the story does
///     get settings                  volumes, graphics, switches, language, name, clipboard, terms and rating
void StartSettings();
