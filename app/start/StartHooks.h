#pragma once

// Everything that runs by itself around the first scene of a mode. Call it before that is loaded.
void AddStartHooks();
