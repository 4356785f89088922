#pragma once

class MenuScreen;

// Adds to the driving mode's menu who drives and what he wears. Its scene needs CharacterAssets.
void AddDressing(MenuScreen& screen);
