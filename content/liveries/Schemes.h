#pragma once

#include "content/liveries/Motifs.h"
#include "content/liveries/Paths.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

// One paint scheme on one side of a bus. They lie in files by what they take their art from.
using Scheme = void(Flank& flank);

// Waves, ribbons and stripes.
Scheme Khatulistiwa, Samudra, Baja, Kilat, Kopi, Setia, Riak, Pelangi, Tembaga, Kelana;
// Plants and animals.
Scheme Kenari, Melati, Delima, Jatayu, Merak, Turangga, Cendrawasih, Loreng, Kembang, Bara;
// Places, the sky, and the arts.
Scheme Sawah, Senja, Malam, Kaldera, Mendung, Kota, Dalang, Sogan, Pinisi, Candi;
