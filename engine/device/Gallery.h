#pragma once

#include "engine/pictures/Picture.h"
#include "engine/sequences/Background.h"

#include <string>

struct SavedPicture {
    bool ok = false;
    bool allowed = true;  // to write into the player's folder
    std::string path;     // where it lies now
    std::string error;
};

// The player's own pictures.
//
//   const std::string path = co_await Gallery::Pick(TX::T("Select a PNG image"));
//   if (path.empty()) co_return;  // the player has changed his mind
class Gallery {
public:
    // Opens the desktop's dialog. Answers the path of a PNG or JPEG file, or nothing.
    static Background<std::string> Pick(const std::string& title);
    static bool CanPick();        // some desktops have no such dialog
    static std::string Folder();  // where the player keeps them

    // Into an album in the player's picture folder, as PNG or JPEG by the name's ending. An older
    // picture of that name stays, and the new one gets a number.
    static Background<SavedPicture> Save(
        PictureData picture, const std::string& album, const std::string& fileName);

    // The running game asks the desktop, tests answer by themselves. Called beside the frames.
    using Dialog = std::function<std::string(const std::string& title, std::stop_token stopped)>;
    static void SetDialog(Dialog dialog);
    static void SetFolder(std::string folder);  // in place of the player's
};
