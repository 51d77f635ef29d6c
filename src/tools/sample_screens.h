#pragma once
#include <string>

/// Shows a screen of "templates/samples/" over the running city, in place of the one before; "none" only takes that
/// away. Its object is called "Sample". Throws when there is no such template.
void ShowSampleScreen(const std::string& name);
