#pragma once

class ComponentTypes;

/// Makes the components of this folder known to templates.
void RegisterRenderComponents(ComponentTypes& types);
