#include "pictures.h"
#include "engine/maths.h"
#include <glm/gtc/constants.hpp>
#include <sstream>

using engine::Color;
using glm::vec2;

namespace {

struct Layer {
    std::string kind;
    std::vector<Color> colors;
    std::vector<float> numbers;
    float soft = 0, round = 0, noise = 0, turn = 0, line = 0;

    explicit Layer(const std::string& text) {
        std::istringstream words(text);
        words >> kind;
        for (std::string word; words >> word;) {
            if (word == "soft")
                words >> soft;
            else if (word == "round")
                words >> round;
            else if (word == "noise")
                words >> noise;
            else if (word == "turn")
                words >> turn;
            else if (word == "line")
                words >> line;
            else if (word[0] == '#')
                colors.push_back(engine::ReadColor(word));
            else
                numbers.push_back(std::stof(word));
        }
        const std::map<std::string, size_t> needed = {{"fill", 0}, {"disc", 3}, {"ring", 4}, {"box", 4}, {"star", 5}};
        auto known = needed.find(kind);
        if (known == needed.end() || colors.empty() || numbers.size() != known->second)
            throw std::runtime_error("can't paint: " + text);
    }

    float Outside(vec2 p) const { // how far a point is from the shape; inside, below 0
        if (kind == "fill") return -1;
        p -= vec2(numbers[0], numbers[1]);
        if (turn != 0) {
            float angle = glm::radians(turn), x = std::cos(angle), y = std::sin(angle);
            p = {p.x * x + p.y * y, p.y * x - p.x * y};
        }
        float away = FromShape(p);
        return line > 0 ? std::abs(away) - line / 2 : away;
    }

private:
    float FromShape(vec2 p) const {
        float away = glm::length(p);
        if (kind == "disc") return away - numbers[2];
        if (kind == "ring") return std::abs(away - numbers[2]) - numbers[3] / 2;
        if (kind == "box") {
            vec2 over = glm::abs(p) - vec2(numbers[2], numbers[3]) / 2.f + round;
            return glm::length(glm::max(over, 0.f)) + std::min(std::max(over.x, over.y), 0.f) - round;
        }
        float part = glm::two_pi<float>() / numbers[3], way = std::atan2(p.x, -p.y);
        float side = std::abs(way / part - std::round(way / part)) * 2; // 0 at a point, 1 between two
        return away - numbers[2] * glm::mix(1.f, numbers[4], side);
    }
};

Color Over(const Color& back, const Color& front) {
    float alpha = front.a + back.a * (1 - front.a);
    if (alpha <= 0) return Color(0);
    return Color((glm::vec3(front) * front.a + glm::vec3(back) * back.a * (1 - front.a)) / alpha, alpha);
}

float Noise(vec2 p) {
    float value = std::sin(glm::dot(glm::floor(p * 24.f), vec2(12.99f, 78.23f))) * 43758.55f;
    return value - std::floor(value);
}

}

engine::Image PaintPicture(const Json& json) {
    int size = json.at("size");
    std::vector<Layer> layers;
    for (const std::string line : json.at("paint")) layers.emplace_back(line);
    return engine::Image(size, size, [&](float x, float y) {
        vec2 p(x / size, y / size);
        Color all(0);
        for (const Layer& layer : layers) {
            Color color = glm::mix(layer.colors.front(), layer.colors.back(), p.y);
            float outside = layer.Outside(p), cover = outside < 0;
            if (layer.soft > 0) cover = std::clamp(-outside / layer.soft, 0.f, 1.f);
            color.a *= cover * cover * (3 - 2 * cover) * (1 - layer.noise * Noise(p));
            all = Over(all, color);
        }
        return all;
    });
}

engine::Image LayOver(engine::Image back, const engine::Image& front) {
    for (size_t i = 0; i < back.pixels.size(); ++i)
        back.pixels[i] = Over(Color(back.pixels[i]), Color(front.pixels[i]));
    return back;
}
