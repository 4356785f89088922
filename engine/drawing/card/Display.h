#pragma once

// Whether anything can be drawn here. To be asked first: without a display, the graphics library
// ends the whole program.
bool HasDisplay();
