#pragma once

class Object;

// A canvas over the yard that shows what a canvas can do. Its slider turns the coach, its buttons
// change the sky.
void BuildScreen(Object& coach);
