#pragma once

class Application;

/// Opens the start scene, whose entry point does everything else.
void StartGame(Application& application);
