#pragma once

// Adds the loading screen to the scene that is being built. The mode's title stands below the logo.
void BuildLoadingScreen(const char* title);
