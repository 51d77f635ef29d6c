#pragma once

class ComponentTypes;

/// What templates of the map and its views are made of.
void RegisterWorldComponents(ComponentTypes& types);
