#pragma once
#include <vector>

/// Brings stored records into the form that a version of the application has introduced. A migration may run again over
/// records that it has converted.
struct Migration {
    const char* AppVersion;
    void (*Convert)();
};

/// All migrations, in the order in which they run.
const std::vector<Migration>& Migrations();
