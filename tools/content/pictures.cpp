/*
 * Makes pictures from their texts and puts them into a bundle. Add hands each text to Make, which
 * completes it from what it is like, fills in the colours, paints, lays a photograph over that and
 * paints again. The files read at the start are where Completed looks up names.
 */
#include "pictures.h"
#include "painter.h"

Pictures::Pictures(const std::filesystem::path& folder, const std::filesystem::path& bundles)
    : m_files(ReadJsons(folder)), m_photographer(m_files.at("things"), bundles) {
    // The photographer has its copy by now. With these two gone, a "like" can't find a name in
    // them.
    m_files.erase("things");
    m_files.erase("materials");
}

Json Pictures::Completed(const Json& picture, int depth) const {
    if (picture.is_array()) return {{"thing", picture}};
    if (!picture.contains("like")) return picture;
    const std::string like = picture["like"];
    // Nine likes in a row still resolve; a tenth counts as a circle.
    if (depth > 8) throw std::runtime_error(like + " is like itself");
    for (auto& file : m_files)
        if (file.contains(like)) {
            Json merged = Completed(file[like], depth + 1);
            merged.erase("also");
            // Lists are replaced whole, objects key by key, and a null removes what the other has.
            merged.merge_patch(picture);
            merged.erase("like");
            return merged;
        }
    throw std::runtime_error("nothing is called " + like);
}

engine::Image Pictures::Make(const std::string& name, const Json& text) try {
    Json picture = Completed(text);
    // Colours are filled in after merging, so a picture can take over another's lines and change
    // just their colours.
    picture = Paint(picture, picture.value("colors", Json::object()));
    const Json size = picture.value("size", Json(128));
    engine::Image image = size.is_array() ? engine::Image(size.at(0), size.at(1)) : engine::Image(size, size);
    PaintLayers(image, picture.value("paint", Json::array()));
    if (engine::Image photo = m_photographer.Take(picture, image); !photo.empty()) {
        // A picture 128 high gets 0.02 * 128 = 2.56 pixels.
        const float outline = picture.value("outline", picture.contains("map") ? 0 : 0.02f) * image.height;
        LayOver(image, outline > 0 ? Outlined(photo, outline) : photo);
    }
    PaintLayers(image, picture.value("over", Json::array()));
    return image;
} catch (const std::exception& e) { throw std::runtime_error("picture " + name + ": " + e.what()); }

void Pictures::Add(BundleWriter& bundle, const Json& pictures) {
    for (auto& [name, text] : pictures.items()) {
        const engine::Image image = Make(name, text);
        const Json picture = Completed(text);
        const bool scene = picture.contains("map");
        const char* fit = scene || picture.contains("face")                         ? "cover"
                          : picture.contains("thing") || picture.contains("figure") ? "whole"
                                                                                    : "stretch";
        // JPEG holds no transparency, so the other pictures need PNG.
        bundle.Add(name, "texture", scene ? WriteJpeg(image) : WritePng(image),
                   {{"repeat", picture.value("repeat", false)},
                    {"border", picture.value("border", 0)},
                    {"fit", picture.value("fit", fit)}});
        for (auto& other : Names(picture.value("also", ""))) bundle.AddName(other, name);
    }
}
