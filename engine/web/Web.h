#pragma once

#include "engine/pictures/Picture.h"
#include "engine/sequences/Background.h"

#include <functional>
#include <string>

struct WebAnswer {
    bool ok = false;
    std::string text;
    PictureData picture;  // of GetPicture
    std::string error;
};

// One request. It ends with the routine that waits for it.
using WebRequest = Background<WebAnswer>;

// Asks the web, while frames go on:
//
//   const WebAnswer answer = co_await Web::Get(address);
//   if (!answer.ok) co_return;
class Web {
public:
    static WebRequest Get(const std::string& address);
    static WebRequest GetPicture(const std::string& address);  // PNG or JPEG

    // For tests: answers in place of the network until World::Clear. A picture is its file as text.
    static void SetStandIn(std::function<WebAnswer(const std::string& address)> standIn);
};
