// Pictures: parts of an atlas (UISprite), whole textures (UITexture), sprites of a sheet (UI2DSprite).
#pragma once
#include "engine/assets/assets.h"
#include "widget.h"

namespace engine {

ENUM(SpriteType, Simple, Sliced, Tiled, Filled, Advanced);
ENUM(FillDirection, Horizontal, Vertical, Radial90, Radial180, Radial360);
ENUM(Flip, Nothing, Horizontally, Vertically, Both);
ENUM(PartType, Invisible, Sliced, Tiled);

struct Sides {
    float left = 0, bottom = 0, right = 0, top = 0;
    bool operator==(const Sides&) const = default;
};

class UIBasicSprite : public UIWidget {
public:
    Property<SpriteType> type{this};
    Property<float> fillAmount{this, 1}; // 0 to 1: how much of it is there, whatever its type
    // From the left; from the bottom; clockwise from the top. The last only for a filled one.
    Property<FillDirection> fillDirection{this};
    Property<bool> invert{this}; // from the other end
    Property<Flip> flip{this};
    Property<PartType> centerType{this, PartType::Sliced}, leftType{this, PartType::Sliced}; // of an advanced one
    Property<PartType> rightType{this, PartType::Sliced}, bottomType{this, PartType::Sliced};
    Property<PartType> topType{this, PartType::Sliced};
    Property<Sides> border{this}; // pixels that keep their size in sliced and advanced ones

    Property<bool> applyGradient{this};
    Property<Color> gradientTop{this, Color(1.f)}, gradientBottom{this, Color(0.7f, 0.7f, 0.7f, 1)};

protected:
    struct Picture {
        TexturePtr texture; // null: nothing to see
        Rect pixels;        // the part of it, from the top left corner
        Sides border, padding;
        std::optional<bool> sliced; // none: as the widget's type says
    };
    virtual Picture Source() const { return {}; }

private:
    struct Brush;
    void Paint(Canvas&) override;
};

struct UISpriteData { // all in pixels
    std::string name;
    int x = 0, y = 0, width = 0, height = 0; // from the top left corner
    int borderLeft = 0, borderRight = 0, borderBottom = 0, borderTop = 0;
    int paddingLeft = 0, paddingRight = 0, paddingBottom = 0, paddingTop = 0;
};

class UIAtlas : public Component {
public:
    MaterialPtr spriteMaterial; // its texture holds the sprites
    std::vector<UISpriteData> spriteList;
    const UISpriteData* GetSprite(std::string_view name) const; // null: there is none
};

class UISprite : public UIBasicSprite {
public:
    Property<Ref<UIAtlas>> atlas{this};
    Property<std::string> spriteName{this}; // one that the atlas lacks shows nothing

private:
    Picture Source() const override;
};

// A texture with a border or a fit of its own is shown so, unless the widget has a border itself.
class UITexture : public UIBasicSprite {
public:
    Property<TexturePtr> mainTexture{this};

private:
    Picture Source() const override;
};

class UI2DSprite : public UIBasicSprite {
public:
    Property<SpritePtr> sprite2D{this};

private:
    Picture Source() const override;
};

// Shows the particles of its object's ParticleSystem among the widgets; by themselves they would lie under all windows.
// Their speeds and sizes are units.
class UIParticles : public UIWidget {
public:
    TexturePtr picture;
    void LateUpdate() override;

private:
    void Paint(Canvas&) override;
};

// Shows one frame after the other on its object's 2D sprite.
class UI2DSpriteAnimation : public Component {
public:
    std::vector<SpritePtr> frames; // null: an empty one
    int frameIndex = 0;
    int framesPerSecond = 20; // below zero: backwards
    bool ignoreTimeScale = true, loop = true;

    void Play(); // goes on; from the start after its end
    void Pause() { enabled = false; }
    void ResetToBeginning();
    bool IsPlaying() const { return enabled; }
    void Start() override;
    void Update() override;

private:
    void Show();
    double m_fTime = 0; // since the present frame began
};
}
