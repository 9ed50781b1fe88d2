/*
 * Paints pictures from lines of text, one layer a line, and has what finished pictures need:
 * laying one over another and drawing an outline. A Layer reads its line once and then tells the
 * colour of any point, from how far that point is outside its shape. PaintLayers asks each layer
 * for each pixel and blends the answers with Over, the first line at the bottom. Lengths are parts
 * of the picture's height and y goes down; x is written as a part of the width and multiplied by
 * the aspect. Outlined works from the distances between pixels instead.
 */
#include "painter.h"
#include "engine/scene/maths.h"
#include <glm/gtc/constants.hpp>
#include <sstream>

using engine::Color;
using engine::Image;
using glm::vec2;

namespace {

// One stroke each, in a field 4 wide and 8 high. Corners are cut unless their point stands twice.
const std::vector<vec2> kDigits[] = {
    {{2, 0}, {4.2, 0}, {4.2, 8}, {-0.2, 8}, {-0.2, 0}, {2, 0}},
    {{0.6, 1.6}, {2.5, 0}, {2.5, 0}, {2.5, 8}},
    {{0, 1.8}, {0.5, 0}, {4, 0}, {4, 3.6}, {0, 8}, {0, 8}, {4.2, 8}},
    {{0, 1}, {1, 0}, {3.9, 0}, {3.9, 3.7}, {1.7, 3.7}, {1.7, 3.7}, {4.2, 3.7}, {4.2, 8}, {0.8, 8}, {-0.1, 6.9}},
    {{3.2, 8}, {3.2, 0}, {3.2, 0}, {-0.5, 5.7}, {-0.5, 5.7}, {4.5, 5.7}},
    {{3.8, 0}, {0.6, 0}, {0.6, 0}, {0.3, 3.5}, {0.3, 3.5}, {4.2, 2.6}, {4.2, 8}, {1, 8}, {0, 7.1}},
};

// Each round replaces a corner by two points, a quarter of the way from it, and doubles their
// number: 4 points end as 32. A point that stands twice has a stretch of no length, which stays
// where it is and so keeps the corner.
std::vector<vec2> Smoothed(std::vector<vec2> points) {
    for (int round = 0; round < 3; ++round) {
        std::vector<vec2> finer{points.front()};
        for (size_t i = 1; i < points.size(); ++i)
            for (float along : {0.25f, 0.75f}) finer.push_back(glm::mix(points[i - 1], points[i], along));
        finer.push_back(points.back());
        points = finer;
    }
    return points;
}

class Layer {
public:
    Layer(const std::string& text, float aspect) : m_aspect(aspect) {
        const std::map<std::string, float*> measures = {
            {"soft", &m_soft}, {"round", &m_round}, {"noise", &m_noise}, {"turn", &m_turn}, {"line", &m_line}};
        std::istringstream words(text);
        std::string kind;
        words >> kind;
        for (std::string word; words >> word;) {
            // The word takes the number after it. Whatever is no known word and no colour has to
            // be a number, or stof throws.
            if (measures.contains(word))
                words >> *measures.at(word);
            else if (word == "outside" || word == "twin")
                (word == "twin" ? m_twin : m_outside) = true;
            else if (word[0] == '#')
                m_colors.push_back(engine::ReadColor(word));
            else
                m_numbers.push_back(std::stof(word));
        }
        // Shapes and strokes take any even count from 4 on: 6 numbers make pairs 6 and fit, but 7
        // also make 6 and 2 make 4, so both are refused below.
        const size_t count = m_numbers.size(), pairs = std::max<size_t>(count / 2, 2) * 2;
        const std::map<std::string, std::pair<Kind, size_t>> kinds = {
            {"fill", {Fill, 0}},         {"disc", {Disc, 3}},   {"ring", {Ring, 4}},
            {"box", {Box, 4}},           {"star", {Star, 5}},   {"shape", {Shape, pairs}},
            {"stroke", {Stroke, pairs}}, {"digit", {Digit, 4}}, {"specks", {Specks, 2}}};
        auto known = kinds.find(kind);
        if (known == kinds.end() || m_colors.empty() || count != known->second.second)
            throw std::runtime_error("can't paint: " + text);
        m_kind = known->second.first;
        // These keep their middle at 0, so "turn" moves them round the upper left corner of the
        // picture; the others turn round their own middle.
        if (m_kind == Shape || m_kind == Stroke)
            for (size_t i = 0; i < count; i += 2) m_points.emplace_back(m_numbers[i] * aspect, m_numbers[i + 1]);
        else if (m_kind != Fill && m_kind != Specks)
            m_middle = {m_numbers[0] * aspect, m_numbers[1]};
        // The first point again closes the outline, as FromPoints only knows stretches between
        // neighbours.
        if (m_kind == Shape) m_points.push_back(m_points.front());
        if (m_kind == Digit) {
            if (m_numbers[3] < 0 || m_numbers[3] >= std::size(kDigits))
                throw std::runtime_error("no such digit has been drawn: " + text);
            // Moves the middle of the field to 0 and makes its 8 as high as the third number says:
            // at 0.4 one unit is 0.05.
            for (vec2 p : Smoothed(kDigits[int(m_numbers[3])]))
                m_points.push_back((p - vec2(2, 4)) * m_numbers[2] / 8.f);
        }
    }

    Color At(vec2 p, float pixel) const {
        float outside = Outside(p);
        // The twin is the mirror image across the middle of the width. The smaller distance joins
        // both, and this comes before the reversal, so that "outside" leaves out both.
        if (m_twin) outside = std::min(outside, Outside({m_aspect - p.x, p.y}));
        if (m_outside) outside = -outside;
        // A hard edge is blurred over one pixel: half covered on the edge, fully from half a pixel
        // inside. A soft one begins at the edge and is full at a depth of m_soft.
        const float cover = std::clamp(m_soft > 0 ? -outside / m_soft : 0.5f - outside / pixel, 0.f, 1.f);
        if (cover == 0) return Color(0);
        // The first colour is at the top of the picture and the last at the bottom, wherever the
        // shape is. One colour is both.
        Color color = glm::mix(m_colors.front(), m_colors.back(), p.y);
        // Eases the soft edge at both ends: a cover of 0.25 becomes about 0.16.
        color.a *= m_soft > 0 ? cover * cover * (3 - 2 * cover) : cover;
        // Takes away up to m_noise of the alpha, by the same amount throughout a square of 1/24 of
        // the height.
        if (m_noise > 0) color.a *= 1 - m_noise * Chance(glm::floor(p * 24.f));
        return color;
    }

private:
    enum Kind { Fill, Disc, Ring, Box, Star, Shape, Stroke, Digit, Specks };

    static float Chance(vec2 cell) { // 0 to 1, always the same for a cell
        float value = std::sin(glm::dot(cell, vec2(12.99f, 78.23f))) * 43758.55f;
        return value - std::floor(value);
    }

    float Outside(vec2 p) const { // how far a point is from what is painted; inside, below 0
        p -= m_middle;
        if (m_turn != 0) {
            float angle = glm::radians(m_turn), x = std::cos(angle), y = std::sin(angle);
            // Turns the point back instead of the shape forward, so FromShape can work as if
            // nothing were turned.
            p = {p.x * x + p.y * y, p.y * x - p.x * y};
        }
        float away = FromShape(p);
        // Leaves a band of this width, half of it on either side of the edge.
        return m_line > 0 ? std::abs(away) - m_line / 2 : away;
    }

    float FromShape(vec2 p) const {
        switch (m_kind) {
        case Fill: return -1;
        case Disc: return glm::length(p) - m_numbers[2];
        case Ring: return std::abs(glm::length(p) - m_numbers[2]) - m_numbers[3] / 2;
        case Box: {
            // The box shrinks by the radius here and grows by it again below, so rounding the
            // corners doesn't change its size.
            vec2 over = glm::abs(p) - vec2(m_numbers[2] * m_aspect, m_numbers[3]) / 2.f + m_round;
            return glm::length(glm::max(over, 0.f)) + std::min(std::max(over.x, over.y), 0.f) - m_round;
        }
        case Star: {
            // Angles count from straight up. With 5 points a part is 72 degrees; 36 degrees is
            // half of one, which makes side 1 and the radius that of the notch.
            float part = glm::two_pi<float>() / m_numbers[3], way = std::atan2(p.x, -p.y);
            float side = std::abs(way / part - std::round(way / part)) * 2; // 0 at a point, 1 between two
            return glm::length(p) - m_numbers[2] * glm::mix(1.f, m_numbers[4], side);
        }
        case Specks: { // one in each cell of a grid, wherever chance has it
            const vec2 cell = glm::floor(p / m_numbers[0]);
            // Only the point's own cell is looked at, so a speck that reaches over its border is
            // cut off there. The place keeps a tenth of a cell from it, so a radius up to that
            // fits.
            const vec2 place = cell + 0.1f + 0.8f * vec2(Chance(cell), Chance(cell + 31.f));
            return glm::distance(p, place * m_numbers[0]) - m_numbers[1] * Chance(cell + 57.f);
        }
        // For strokes and digits m_round is half their width; a shape grows by it and gets round
        // corners.
        default: return FromPoints(p) - m_round;
        }
    }

    float FromPoints(vec2 p) const {
        float nearest = 1e9f;
        bool inside = false;
        for (size_t i = 1; i < m_points.size(); ++i) {
            const vec2 a = m_points[i - 1], b = m_points[i], way = b - a;
            // The lower limit is for points that stand twice, where the length is 0.
            float along = std::clamp(glm::dot(p - a, way) / std::max(glm::dot(way, way), 1e-12f), 0.f, 1.f);
            nearest = std::min(nearest, glm::distance(p, a + way * along));
            // Each edge to the right of the point switches between in and out. A level edge fails
            // the first test, so way.y is never 0 in the division.
            if ((a.y > p.y) != (b.y > p.y) && p.x < a.x + way.x * (p.y - a.y) / way.y) inside = !inside;
        }
        // Strokes and digits have no inside, even where they close like the 0.
        return inside && m_kind == Shape ? -nearest : nearest;
    }

    Kind m_kind = Fill;
    std::vector<Color> m_colors;
    // What they mean depends on the kind; the constructor has checked their count, so FromShape
    // reads them without asking.
    std::vector<float> m_numbers;
    std::vector<vec2> m_points;
    vec2 m_middle{0};
    float m_aspect, m_soft = 0, m_round = 0, m_noise = 0, m_turn = 0, m_line = 0;
    bool m_outside = false, m_twin = false;
};

Color Over(const Color& back, const Color& front) {
    // Also keeps two clear colours from dividing by 0. Otherwise half over half gives an alpha of
    // 0.75, and the front makes up two thirds of the colour.
    if (front.a <= 0) return back;
    float alpha = front.a + back.a * (1 - front.a);
    return Color((glm::vec3(front) * front.a + glm::vec3(back) * back.a * (1 - front.a)) / alpha, alpha);
}

// How far each pixel is from what is to be seen, nearly: the way is counted from neighbour to neighbour.
std::vector<float> Distances(const Image& image) {
    std::vector<float> away;
    // A visible pixel begins at nearly 0, by how much it lacks: half clear counts about 0.5. The
    // others begin far away.
    for (auto& pixel : image.pixels) away.push_back(pixel.a > 32 ? 1 - pixel.a / 255.f : 1e9f);
    const int width = image.width, count = int(away.size());
    // Forward it looks at neighbours above and to the left, backward at those below and to the
    // right. Those are done already in that order, so one pass each carries a distance across the
    // whole picture.
    for (int way : {1, -1})
        for (int n = 0; n < count; ++n) {
            const int i = way > 0 ? n : count - 1 - n;
            for (glm::ivec2 step : {glm::ivec2(1, 0), {-2, 1}, {-1, 1}, {0, 1}, {1, 1}, {2, 1}, {-1, 2}, {1, 2}}) {
                const int x = i % width - step.x * way, y = i / width - step.y * way;
                if (x >= 0 && x < width && y >= 0 && y < image.height)
                    away[i] = std::min(away[i], away[y * width + x] + glm::length(vec2(step)));
            }
        }
    return away;
}

}

void PaintLayers(Image& image, const Json& lines) {
    std::vector<Layer> layers;
    // All lines are read before a pixel changes, so a bad one leaves the picture as it was.
    for (const std::string line : lines) layers.emplace_back(line, float(image.width) / image.height);
    if (layers.empty()) return;
    const float pixel = 1.f / image.height;
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x) {
            Color all(image.at(x, y));
            for (const Layer& layer : layers) all = Over(all, layer.At(vec2(x + 0.5f, y + 0.5f) * pixel, pixel));
            image.at(x, y) = all;
        }
}

void LayOver(Image& back, const Image& front) {
    // Goes pixel by pixel without a look at the sizes, so both pictures have to have the same.
    for (size_t i = 0; i < back.pixels.size(); ++i)
        back.pixels[i] = Over(Color(back.pixels[i]), Color(front.pixels[i]));
}

Image Outlined(const Image& image, float pixels) {
    const std::vector<float> distances = Distances(image);
    // Beyond the left and upper border nothing is near. The other two aren't checked, as the calls
    // below never go right or down.
    auto away = [&](int x, int y) { return x < 0 || y < 0 ? 1e9f : distances[y * image.width + x]; };
    const glm::vec3 ink(0.11f, 0.06f, 0.14f), light(1, 0.96f, 0.82f);
    const int step = int(pixels);
    Image outlined = image;
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x) {
            // Looks upward, so the shadow falls down. At 4 pixels it is strongest up to about 3
            // from the picture and gone after about 9.
            float shadow = std::clamp(1.6f - away(x, y - step) / pixels * 0.7f, 0.f, 1.f) * 0.4f;
            float line = std::clamp(pixels + 1 - away(x, y), 0.f, 1.f);
            // Looks up and to the left: where that is already outside the picture, the pixel gets
            // up to 0.4 of the light, so the rim is on that side.
            float rim = std::min(away(x - step / 2, y - step) / pixels, 1.f) * 0.4f;
            Color own(image.at(x, y));
            // The ink goes beneath, so it shows only where the picture itself is clear, and the
            // rim keeps the alpha.
            outlined.at(x, y) = Over(Color(ink, std::max(line, shadow)), glm::mix(own, Color(light, own.a), rim));
        }
    return outlined;
}
