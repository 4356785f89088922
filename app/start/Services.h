#pragma once

// Adds what the whole run needs from outside the game, with the panel that tells of a new version.
void BuildServices();
