#include "content/grounds/Words.h"

#include "content/buildings/Walls.h"

WorldText& AddWords(Object& board, const Words& words) {
    Object& object = board.Add(words.name);
    object.SetLocalPosition({words.place, SignDepth + 0.02f});
    object.SetLocalRotation(Euler(0, 180));  // they read right for who looks along their z
    auto& text = object.Add<WorldText>();
    text.SetFormat({.size = words.size,
        .bold = words.bold,
        .align = words.align,
        .bestFit = true,
        .smallest = 1,
        .largest = words.size});
    text.SetBox(words.box);
    text.SetColour(Hex(words.colour));
    text.Set(words.text);
    return text;
}
