#pragma once
#include <vector>

/// Brings stored records into the form that a version of the application has introduced. Each may run again over what
/// it has converted before.
struct Migration {
    const char* AppVersion;
    void (*Convert)();
};

/// In the order in which they run.
const std::vector<Migration>& Migrations();
