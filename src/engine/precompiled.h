/// The headers of the standard library and the engine that nearly every source needs, compiled once and put before each
/// source. No source includes this file: each still names all headers that it uses.
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/log.h"
#include "engine/motion/sequence.h"
#include "engine/scene/routine.h"
#include "engine/scene/scene.h"
#include "engine/ui/rect_transform.h"
