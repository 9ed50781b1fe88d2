// The pictures of assets/pictures. Each is made from the back to the front, of what its text has of these:
//     "like": "plate"                what it doesn't say is as with that one: a pattern, a widget or another picture
//     "size": 64 or [640, 360]       pixels; 128 unless it says so
//     "colors": {"ink": "#203040"}   for "$ink" in its lines (text.h)
//     "paint": [...]                 layers (painter.h)
//     "thing", "figure", "face", "map"   a photograph (photographer.h). A list in place of the whole text is a thing
//     "outline": 0.02                around a photograph on nothing, as a share of the picture
//     "over": [...]                  more layers
// and tells the game:
//     "also": "Back_A Back_00..09"   more names for the one image
//     "border": 24                   so many pixels along its edges keep their size, however large the widget is
//     "fit": "whole"                 on a widget of another shape: "stretch", "whole" or "cover". Unless it says so,
//                                    things and figures stay whole, faces and scenes cover, and paint stretches
//     "repeat": true                 goes on beyond its edges
#pragma once
#include "bundle.h"
#include "photographer.h"

class Pictures {
public:
    Pictures(const std::filesystem::path& folder, const std::filesystem::path& bundles);
    const Json& File(const std::string& name) const { return m_files.at(name); }
    void Add(BundleWriter&, const Json& pictures); // by their names
    engine::Image Make(const std::string& name, const Json& picture);

private:
    Json Completed(const Json& picture, int depth = 0) const;
    Json m_files;
    Photographer m_photographer;
};
