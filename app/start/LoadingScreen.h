#pragma once

// Adds the loading screen to the scene that is being built.
void BuildLoadingScreen();
