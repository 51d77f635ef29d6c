#pragma once

class ComponentTypes;

/// Registers the components that draw, so that templates can use them.
void RegisterRenderComponents(ComponentTypes& types);
