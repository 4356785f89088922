#pragma once

#include <stop_token>
#include <string>

// Whether this desktop brings a program that can ask.
bool HasPictureDialog();

// Lets the player choose a picture in a dialog of his desktop, and answers its path; nothing if he
// chose none. Waits for him, so it is called beside the frames.
std::string AskForPicture(const std::string& title, std::stop_token stopped);
