#pragma once

// Opens a card over the screen that leads to the game's other modes.
void ShowMoreGames();
