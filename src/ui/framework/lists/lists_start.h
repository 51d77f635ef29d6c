#pragma once

/// Registers the carousel and its dots, for templates to use.
void StartLists();
