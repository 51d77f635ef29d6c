#pragma once

class ComponentTypes;

/// Registers the components of the interface, so that templates can use them.
void RegisterInterfaceComponents(ComponentTypes& types);
