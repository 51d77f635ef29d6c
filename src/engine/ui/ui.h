#pragma once

class ComponentTypes;

/// Makes the interface's components known to templates.
void RegisterInterfaceComponents(ComponentTypes& types);
