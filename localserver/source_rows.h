#pragma once
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>

#include "engine/core/json.h"

/// Changes to a list of rows in a file that people edit, by the rows' names. A row without a value is removed.
using SourceRows = std::map<std::string, std::optional<Json>>;

/// Returns the text of a file in content/models/ with these rows in its list. They take the place of rows with the same
/// names, or are added at the end; comments, other rows, their order and the layout stay. Throws `JsonError` when the
/// text is damaged.
///
///     text = WithRows(text, "_dataCollection", "Name", {{"Smoke_bakery", row}});
std::string WithRows(std::string text, std::string_view list, const std::string& nameMember, const SourceRows& rows);
