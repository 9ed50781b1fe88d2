// The renderer that draws: OpenGL 3.3. Parts that share a mesh and a texture go out in one call; so do quads that follow
// each other with one texture. A driver without a graphics card works out every branch of a shader for every pixel, so
// shaders have few of them and little that is costly: no choice between textures, no sines.
#include "draw.h"
#include "engine/platform/log.h"
#include "engine/platform/window.h"
#include <epoxy/gl.h>
#include <glm/geometric.hpp>
#include <glm/mat3x3.hpp>
#include <glm/matrix.hpp>

namespace engine {
namespace {

// Turns a frame into OpenGL calls, view by view: solid models, sky, see-through models, flat
// sheets, and last an effect over the finished picture. Meshes and textures are uploaded when a
// draw first needs them; the handle to their GL names sits on the thing itself and is tied to this
// renderer by a shared flag. Sorting fills a list of parts and a buffer of instances in the same
// order, and drawing walks both, so a view must be sorted before its models are drawn. Colours are
// multiplied by alpha from upload to blending, and shaders and blend functions rely on it.
constexpr char kSolidVertex[] = R"(
layout(location = 0) in vec3 at;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 rows[3]; // of the part's matrix
layout(location = 6) in vec4 tint;
layout(location = 7) in vec4 state;   // flash, dissolve, lit, tiling
layout(location = 8) in vec4 paint;
uniform mat4 look, projection;
out vec3 surface, body;
out vec2 place;
out vec4 painted;
flat out vec4 color, how;
out float distance;
void main() {
    vec4 p = vec4(at, 1);
    vec4 seen = look * vec4(dot(rows[0], p), dot(rows[1], p), dot(rows[2], p), 1);
    mat3 turn = transpose(mat3(rows[0].xyz, rows[1].xyz, rows[2].xyz));
    vec3 stretch = vec3(dot(turn[0], turn[0]), dot(turn[1], turn[1]), dot(turn[2], turn[2]));
    surface = turn * (normal / max(stretch, vec3(1e-12)));
    body = at;
    place = uv * state.w;
    painted = paint;
    color = tint;
    how = state;
    distance = seen.z;
    gl_Position = projection * seen;
})";
// With blend 0 the picture is cut at half alpha and the alpha divided out again. Blend 2 writes
// alpha 0, which under the shared blend function adds light; fog therefore fades it to nothing,
// not to the fog's colour. Dissolving compares how.y with a fixed noise per cell, a sixteenth of a
// mesh unit wide: at 0.5 a cell with noise 0.6 is gone, while one with 0.45 has 0.05 left and
// glows orange. The alpha of the vertex colour is no opacity: it says how much the light counts.
constexpr char kSolidFragment[] = R"(
in vec3 surface, body;
in vec2 place;
in vec4 painted;
flat in vec4 color, how;
in float distance;
uniform sampler2D picture;
uniform vec3 sun, sunlight, ambient, fog;
uniform vec2 fogRange; // start, 1 / length
uniform int blend;
uniform mat4 look;
out vec4 shown;
float noise(vec3 p) {
    vec3 part = fract(floor(p) * vec3(0.1547, 0.6181, 0.3829)) + vec3(1.7, 2.3, 3.1);
    return fract(part.x * part.y * part.z * 91.7);
}
void main() {
    vec4 c = texture(picture, place);
    if (blend == 0) {
        if (c.a < 0.5) discard;
        c /= c.a;
    }
    c *= vec4(color.rgb * painted.rgb, 1) * color.a;
    float left = how.y - noise(body * 16.0 + 0.3); // what dissolves goes crumb by crumb
    if (how.y < 1.0 && left <= 0.0) discard;
    if (how.z > 0.5) {
        vec3 side = normalize(surface);
        float rim = 1.0 + dot(side, vec3(look[0][2], look[1][2], look[2][2])); // 1 where a shape turns away from us
        rim = clamp(rim * rim, 0.0, 1.0);
        vec3 light = ambient * (0.75 + 0.25 * side.y) + sunlight * max(dot(side, -sun) * 0.8 + 0.2, 0.0);
        light += (ambient + sunlight) * 0.5 * rim * rim * (0.5 + 0.5 * side.y);
        c.rgb *= mix(vec3(1.0), light, painted.a);
    }
    c.rgb = mix(c.rgb, vec3(c.a), how.x);
    if (how.y < 1.0 && left < 0.1) c.rgb = vec3(1.0, 0.6, 0.2) * c.a;
    float haze = clamp((distance - fogRange.x) * fogRange.y, 0.0, 1.0);
    shown = blend == 2 ? vec4(c.rgb * (1.0 - haze), 0) : vec4(mix(c.rgb, fog * c.a, haze), c.a);
})";

// One triangle with corners (-1,-1), (3,-1) and (-1,3) covers the whole viewport, so no vertex
// buffer is needed. With z equal to w it lands at depth 1, the value the depth buffer is cleared
// to, and so stays behind whatever has been drawn.
constexpr char kSkyVertex[] = R"(
uniform mat4 back; // from clip space to directions in the world
out vec3 towards;
void main() {
    vec2 p = vec2(gl_VertexID == 1 ? 3 : -1, gl_VertexID == 2 ? 3 : -1);
    vec4 far = back * vec4(p, 1, 1);
    towards = far.xyz / far.w;
    gl_Position = vec4(p, 1, 1);
})";
// The power of 0.6 makes the colour leave the horizon quickly: at a height of 0.1 about a quarter
// of the way to the top or bottom colour is already done.
constexpr char kSkyFragment[] = R"(
in vec3 towards;
uniform vec4 top, horizon, bottom, fog; // fog: its alpha is 0 without any
out vec4 shown;
void main() {
    float height = normalize(towards).y;
    vec3 clear = mix(horizon, height > 0.0 ? top : bottom, pow(abs(height), 0.6)).rgb;
    shown = vec4(mix(clear, fog.rgb, fog.a * smoothstep(0.25, 0.0, height)), 1); // where the ground ends in it
})";

// Corners arrive in clip space, since AddSheet has multiplied them by the matrices. That lets
// quads of different sheets share one draw call without a uniform for each sheet.
constexpr char kFlatVertex[] = R"(
layout(location = 0) in vec4 at;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 edge; // place in the clip rectangle, -1 to 1; hardness of its edges
layout(location = 3) in vec4 tint;
out vec2 place;
out vec4 clip, color;
void main() {
    place = uv;
    clip = edge;
    color = tint;
    gl_Position = at;
})";
// The distance to the nearest clip edge, times the hardness, becomes the opacity. With a half
// width of 100 and a softness of 10 the hardness is 10: at place 0.95 it gives 0.05 * 10, half
// visible. Quads without a clip carry place 0 and hardness 1, which gives 1 throughout.
constexpr char kFlatFragment[] = R"(
in vec2 place;
in vec4 clip, color;
uniform sampler2D picture;
out vec4 shown;
void main() {
    vec2 inside = (1.0 - abs(clip.xy)) * clip.zw;
    shown = texture(picture, place) * vec4(color.rgb, 1) * (color.a * clamp(min(inside.x, inside.y), 0.0, 1.0));
})";

class Program {
public:
    // Compile errors are not asked for one by one: a shader that did not compile makes the link
    // fail, and the constructor throws with the driver's log.
    Program(const char* vertex, const char* fragment) : m_name(glCreateProgram()) {
        for (auto [kind, text] : {std::pair(GL_VERTEX_SHADER, vertex), std::pair(GL_FRAGMENT_SHADER, fragment)}) {
            GLuint shader = glCreateShader(kind);
            // The version has to stand before the rest of a shader, so it is passed as a string of
            // its own in front of the shared text.
            const char* parts[] = {"#version 330 core\n", text};
            glShaderSource(shader, 2, parts, nullptr);
            glCompileShader(shader);
            glAttachShader(m_name, shader);
            // An attached shader is only marked here; the driver frees it together with the
            // program.
            glDeleteShader(shader);
        }
        glLinkProgram(m_name);
        GLint linked = 0;
        glGetProgramiv(m_name, GL_LINK_STATUS, &linked);
        if (linked) return;
        char why[2000] = "";
        glGetProgramInfoLog(m_name, sizeof why, nullptr, why);
        throw std::runtime_error(std::string("The graphics driver refuses a shader: ") + why);
    }
    ~Program() { glDeleteProgram(m_name); }
    // A copy would delete the same GL name twice.
    Program(const Program&) = delete;
    void Use() const { glUseProgram(m_name); }
    // Yields -1 for a uniform that the driver has dropped as unused, and glUniform calls ignore
    // that. Values go to the program in use, so call Use() first. The sampler "picture" is not set
    // anywhere: it stays 0, which is why textures are bound to GL_TEXTURE0.
    GLint operator[](const char* uniform) const { return glGetUniformLocation(m_name, uniform); }

private:
    GLuint m_name;
};

// What a texture or a mesh keeps on the graphics card. It may outlive the renderer, whose end frees everything.
struct Uploaded {
    // Points to false once the renderer has ended. Kept also compares the pointer itself, to tell
    // the uploads of one renderer from those of another.
    std::shared_ptr<bool> open; // the renderer's
    GLuint texture = 0;
    GLuint frame = 0, smoothFrame = 0, buffers[2] = {}; // of a target: it is drawn with smooth edges, then copied
    GLuint array = 0, vertices = 0, triangles = 0;
    explicit Uploaded(std::shared_ptr<bool> isOpen) : open(std::move(isOpen)) {}
    ~Uploaded() {
        // Without its renderer the GL names mean nothing any more, and there may be no context to
        // call.
        if (!*open) return;
        // Names that are still 0 are ignored by the delete calls, so one type serves meshes, plain
        // textures and targets alike.
        glDeleteTextures(1, &texture);
        glDeleteFramebuffers(1, &frame);
        glDeleteFramebuffers(1, &smoothFrame);
        glDeleteRenderbuffers(2, buffers);
        glDeleteVertexArrays(1, &array);
        glDeleteBuffers(1, &vertices);
        glDeleteBuffers(1, &triangles);
    }
};

// The layout must match locations 3 to 7 of the solid shader: five vec4 in this order, 80 bytes.
// The matrix goes as three rows, as its last is 0, 0, 0, 1. The shader derives normals from them
// by dividing by the squared stretch of each axis before turning: stretched twofold along x, the
// normal (1, 1, 0) becomes (0.25, 1, 0) and then (0.5, 1, 0), still at right angles to the
// surface.
struct Instance { // a part, as its shader reads it
    vec4 rows[3], color, state;
};
struct FlatVertex {
    vec4 at;
    vec2 uv;
    vec4 edge;
    Pixel color;
};

// The offset counts bytes into whatever buffer is bound to GL_ARRAY_BUFFER at this moment; the
// bound vertex array remembers both. With perInstance 1 the value advances once per part instead
// of once per vertex.
template <class T> void Attribute(int index, int floats, size_t offset, int perInstance = 0) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, floats, GL_FLOAT, GL_FALSE, sizeof(T), reinterpret_cast<void*>(offset));
    glVertexAttribDivisor(index, perInstance);
}
// Four bytes reach the shader as 0 to 1, so 255 arrives as 1.0.
template <class T> void ColorAttribute(int index, size_t offset) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(T), reinterpret_cast<void*>(offset));
}
// Replaces the whole content and leaves the buffer bound, which the Attribute calls after it count
// on. For GL_ELEMENT_ARRAY_BUFFER the binding belongs to the bound vertex array, so bind the right
// array first.
template <class T> void Upload(GLenum kind, GLuint buffer, const std::vector<T>& data, GLenum use) {
    glBindBuffer(kind, buffer);
    glBufferData(kind, data.size() * sizeof(T), data.data(), use);
}

class GlRenderer : public Renderer {
public:
    explicit GlRenderer(Window& window) : m_window(window) {
        glGenBuffers(1, &m_instances);
        glGenBuffers(1, &m_flatVertices);
        glGenBuffers(1, &m_flatTriangles);
        glGenVertexArrays(1, &m_flatArray);
        // Stays without attributes. The core profile refuses to draw with no vertex array bound,
        // even when the shader makes its own corners.
        glGenVertexArrays(1, &m_skyArray);
        // The array remembers the names of the buffers, not their content, so this setup holds
        // although DrawSheets fills them anew.
        glBindVertexArray(m_flatArray);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_flatTriangles);
        glBindBuffer(GL_ARRAY_BUFFER, m_flatVertices);
        Attribute<FlatVertex>(0, 4, offsetof(FlatVertex, at));
        Attribute<FlatVertex>(1, 2, offsetof(FlatVertex, uv));
        Attribute<FlatVertex>(2, 4, offsetof(FlatVertex, edge));
        ColorAttribute<FlatVertex>(3, offsetof(FlatVertex, color));
        glPixelStorei(GL_PACK_ALIGNMENT, 1);
        for (vec2 uv : {vec2(0, 0), vec2(0, 1), vec2(1, 1), vec2(1, 0)})
            m_square.vertices.push_back({{uv * 2.f - 1.f, -1}, {0, 0, -1}, uv});
        m_square.triangles = {0, 1, 2, 0, 2, 3};
    }
    ~GlRenderer() override {
        // These members would be destroyed after this body, when the flag is already false, and
        // their GL objects would stay. Let go of them while it is still true.
        m_white.uploaded.reset();
        m_square.uploaded.reset();
        m_seen.reset();
        *m_open = false;
        for (GLuint buffer : {m_instances, m_flatVertices, m_flatTriangles}) glDeleteBuffers(1, &buffer);
        for (GLuint array : {m_flatArray, m_skyArray}) glDeleteVertexArrays(1, &array);
    }

    void Draw(const Frame& frame) override {
        drawCalls = 0;
        std::vector<const View*> views;
        for (const View& view : frame.views) views.push_back(&view);
        // Views into textures come first, because later views may show those textures. Within both
        // groups the depth decides, and equal depths keep the frame's order.
        std::ranges::stable_sort(views, {}, [](const View* v) { return std::pair(!v->target, v->depth); });
        for (const View* view : views) DrawView(frame, *view);
    }

    Image Picture() override {
        glm::ivec2 size = m_window.Size();
        Image image(size.x, size.y), turned(size.x, size.y);
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
        // OpenGL delivers the bottom row first; images here begin with the top one.
        for (int y = 0; y < size.y; ++y) std::copy_n(&image.at(0, size.y - 1 - y), size.x, &turned.at(0, y));
        for (Pixel& p : turned.pixels) p.a = 255;
        return turned;
    }

private:
    void DrawView(const Frame& frame, const View& view) {
        vec2 size = view.target ? vec2(view.target->width, view.target->height) : vec2(m_window.Size());
        mat4 projection = view.projection;
        Rect part = view.viewport;
        Uploaded* target = nullptr;
        if (view.target) { // the first row of a texture is its top
            target = &Ready(*view.target);
            projection = mat4(1, 0, 0, 0, 0, -1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1) * projection;
            // A viewport measured from the bottom has to be mirrored together with the projection:
            // y 0 and height 0.25 become y 0.75.
            part.y = 1 - part.y - part.height;
        }
        glm::ivec2 from = glm::round(vec2(part.x, part.y) * size);
        // Both edges are rounded, not the size, so neighbouring viewports meet without a gap: at a
        // width of 101 the left half ends at 51 and the right half starts there.
        glm::ivec2 to = glm::round(vec2(part.x + part.width, part.y + part.height) * size);
        if (to.x <= from.x || to.y <= from.y) return;
        glBindFramebuffer(GL_FRAMEBUFFER, target ? target->smoothFrame : 0);
        glViewport(from.x, from.y, to.x - from.x, to.y - from.y);
        glScissor(from.x, from.y, to.x - from.x, to.y - from.y);
        glEnable(GL_SCISSOR_TEST);
        // A clear obeys the depth mask, and see-through parts of the view before may have left it
        // off.
        glDepthMask(GL_TRUE);
        if (view.clear != Clear::Nothing) {
            Color c = view.background;
            glClearColor(c.r * c.a, c.g * c.a, c.b * c.a, c.a);
            // Clear::Sky leaves the old colours in place, since the sky is painted over whatever
            // no solid part covers.
            glClear(GL_DEPTH_BUFFER_BIT | (view.clear == Clear::Color ? GL_COLOR_BUFFER_BIT : 0));
        }
        SortModels(frame, view);
        // Parts without blending are sorted to the front, so the first that blends marks the
        // border. Without such a part it is the end of the list.
        const size_t solid = size_t(std::ranges::find_if(m_parts, &Part::blend) - m_parts.begin());
        DrawModels(frame, view, projection, 0, solid);
        // The mat3 drops the camera's position: the sky depends on the direction alone. It comes
        // after the solid parts, which spare it the covered pixels, and before the see-through
        // ones, which must blend with it.
        if (view.clear == Clear::Sky) DrawSky(frame, projection * mat4(glm::mat3(view.look)));
        DrawModels(frame, view, projection, solid, m_parts.size());
        DrawSheets(frame, view, projection * view.look, vec2(to - from));
        // The effect reads from the resolved texture, so this has to happen before DrawThrough,
        // and once more after it to bring the result over.
        if (target) Resolve(*target, size);
        if (!view.effect) return;
        DrawThrough(*view.effect, target, from, to - from);
        if (target) Resolve(*target, size);
    }

    static void Resolve(const Uploaded& target, glm::ivec2 size) { // what was drawn goes into its texture
        // The blit obeys the scissor, which would cut it down to this view's part of the target.
        glDisable(GL_SCISSOR_TEST);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, target.smoothFrame);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target.frame);
        glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }

    // What the viewport shows is taken off it, and comes back on a square of this material that fills it.
    void DrawThrough(Material effect, const Uploaded* target, glm::ivec2 from, glm::ivec2 size) {
        if (!m_seen || m_seen->width != size.x || m_seen->height != size.y) {
            m_seen = std::make_shared<Texture>(Image(size.x, size.y));
            m_seen->exact = m_seen->repeat = true;
        }
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, Ready(*m_seen).texture);
        // Copying cannot read from a frame with several samples per pixel, so a target's resolved
        // frame is the source, while drawing goes on in the smooth one.
        glBindFramebuffer(GL_FRAMEBUFFER, target ? target->frame : 0);
        glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, from.x, from.y, size.x, size.y);
        glBindFramebuffer(GL_FRAMEBUFFER, target ? target->smoothFrame : 0);
        // Resolve has switched the scissor off. Without it the clear below would wipe the other
        // views that share this target.
        glEnable(GL_SCISSOR_TEST);
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);

        effect.texture = m_seen;
        effect.lit = false;
        effect.blend = Material::Clear; // leaves the depths to the cameras that follow
        Frame square;
        square.models.push_back({&m_square, &effect});
        SortModels(square, View());
        DrawModels(square, View(), mat4(1), 0, 1);
    }

    void DrawSky(const Frame& frame, const mat4& directions) {
        const Sky& sky = frame.sky;
        // The alpha is 1 with fog and 0 without, which is how the sky shader switches it off.
        Color fog(vec3(frame.fog.color), frame.fog.on);
        m_sky.Use();
        mat4 back = glm::inverse(directions);
        glUniformMatrix4fv(m_sky["back"], 1, GL_FALSE, &back[0][0]);
        glUniform4fv(m_sky["top"], 1, &sky.top[0]);
        glUniform4fv(m_sky["horizon"], 1, &sky.horizon[0]);
        glUniform4fv(m_sky["bottom"], 1, &sky.bottom[0]);
        glUniform4fv(m_sky["fog"], 1, &fog[0]);
        glEnable(GL_DEPTH_TEST); // it lies behind all
        // The sky lies exactly at the cleared depth of 1, and GL_LESS would reject it. The usual
        // comparison is restored below.
        glDepthFunc(GL_LEQUAL);
        glDisable(GL_BLEND);
        glBindVertexArray(m_skyArray);
        glDrawArrays(GL_TRIANGLES, 0, 3);
        glDepthFunc(GL_LESS);
        ++drawCalls;
    }

    // -- models

    struct Part {
        const Model* model;
        const Texture* texture;
        Material::Blend blend;
        float distance;
        // Compares what is bound or set once per call. Matrix, colour and state may differ, as
        // they travel in the Instance.
        bool SameCall(const Part& o) const {
            return model->mesh == o.model->mesh && texture == o.texture && blend == o.blend;
        }
    };

    // What hides the things behind it comes first, in few calls; then what shows them, from far to near.
    void SortModels(const Frame& frame, const View& view) {
        m_parts.clear();
        for (const Model& m : frame.models) {
            if (!(view.layers >> m.layer & 1) || m.mesh->triangles.empty()) continue;
            const Material& material = *m.material;
            auto blend = material.blend;
            // A solid material that is paler than 1, by its own colour or the model's, has to
            // blend: 1 * 0.5 moves it to the see-through parts.
            if (blend == Material::Solid && material.color.a * m.color.a < 1) blend = Material::Clear;
            const Texture* texture = material.texture ? material.texture.get() : &m_white;
            // A part whose texture is not unpacked is left out of this view. The distance is that
            // of the model's origin along the view, not of its nearest point.
            if (texture->IsUnpacked(waits)) m_parts.push_back({&m, texture, blend, (view.look * m.transform[3]).z});
        }
        std::ranges::sort(m_parts, [](const Part& a, const Part& b) {
            if (bool(a.blend) != bool(b.blend)) return !a.blend;
            if (a.blend) return a.distance > b.distance;
            return std::pair(a.model->mesh, a.texture) < std::pair(b.model->mesh, b.texture);
        });
        std::vector<Instance> instances;
        for (const Part& part : m_parts) instances.push_back(InstanceOf(*part.model, view));
        if (!instances.empty()) Upload(GL_ARRAY_BUFFER, m_instances, instances, GL_STREAM_DRAW);
    }

    // Draws m_parts from first up to, but without, end. Neighbours that agree in SameCall become
    // one instanced call; see-through parts are joined only where they happen to be neighbours,
    // because their order matters.
    void DrawModels(const Frame& frame, const View& view, const mat4& projection, size_t first, size_t end) {
        if (first == end) return;
        m_solid.Use();
        glUniformMatrix4fv(m_solid["look"], 1, GL_FALSE, &view.look[0][0]);
        glUniformMatrix4fv(m_solid["projection"], 1, GL_FALSE, &projection[0][0]);
        // A window's picture of a figure, drawn into a texture without a background: light from beside its camera, no fog.
        const bool cutOut = view.target && view.clear == Clear::Color && view.background.a == 0;
        // A vector times a matrix uses the transpose, which turns the camera's axes back into the
        // world's. The light thus keeps its place beside the camera however that is turned.
        const Light light = cutOut ? Light{vec3(0.35f, -0.55f, 0.75f) * glm::mat3(view.look),
                                           {1, 0.9f, 0.74f, 1},
                                           {0.58f, 0.55f, 0.66f, 1}}
                                   : frame.light;
        vec3 sun = glm::normalize(light.direction);
        glUniform3fv(m_solid["sun"], 1, &sun[0]);
        glUniform3fv(m_solid["sunlight"], 1, &light.color[0]);
        glUniform3fv(m_solid["ambient"], 1, &light.ambient[0]);
        glUniform3fv(m_solid["fog"], 1, &frame.fog.color[0]);
        // Keeps the division below finite when the fog ends where it starts. From 20 to 60 the
        // factor is 1/40, so a distance of 30 is a quarter hazy; the factor 0 gives no haze at
        // all.
        float length = std::max(frame.fog.end - frame.fog.start, 1e-3f);
        glUniform2f(m_solid["fogRange"], frame.fog.start, frame.fog.on && !cutOut ? 1 / length : 0);
        glEnable(GL_DEPTH_TEST);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        for (size_t next; first < end; first = next) {
            const Part& part = m_parts[first];
            for (next = first + 1; next < end && m_parts[next].SameCall(part); ++next) {}
            (part.blend ? glEnable : glDisable)(GL_BLEND);
            // See-through parts are tested against the depths but leave none, so they do not hide
            // one another.
            glDepthMask(!part.blend);
            glUniform1i(m_solid["blend"], part.blend);
            glActiveTexture(GL_TEXTURE0);
            glBindTexture(GL_TEXTURE_2D, Ready(*part.texture).texture);
            glBindVertexArray(Ready(*part.model->mesh).array);
            // Ready may just have uploaded the mesh and left its vertices bound, so the instance
            // buffer has to be bound again before the attributes are set.
            glBindBuffer(GL_ARRAY_BUFFER, m_instances);
            // OpenGL 3.3 has no call that begins at a later instance, so the attributes are moved
            // instead: for first 4 and i 2 they start at 4 * 80 + 32 = 352 bytes.
            for (int i = 0; i < 5; ++i) Attribute<Instance>(3 + i, 4, first * sizeof(Instance) + i * sizeof(vec4), 1);
            glDrawElementsInstanced(GL_TRIANGLES, GLsizei(part.model->mesh->triangles.size()), GL_UNSIGNED_INT, nullptr,
                                    GLsizei(next - first));
            ++drawCalls;
        }
    }

    static Instance InstanceOf(const Model& m, const View& view) {
        constexpr float kFlashArea = 3; // the square of the largest scale that turns quite white
        const Material& material = *m.material;
        mat4 t = m.transform;
        if (m.facing) { // the viewer's own axes, at the part's size; a little nearer, so that the ground does not cut it
            for (int i = 0; i < 3; ++i) {
                // The rows of the look matrix are the viewer's axes in the world. Only the lengths
                // of the part's own axes survive, so its turn is lost and its scale kept.
                t[i] = vec4(view.look[0][i], view.look[1][i], view.look[2][i], 0) * glm::length(vec3(t[i]));
            }
            t[3] -= t[2] * 0.4f;
        }
        float flash = std::max(material.Get("_FlashAmount"), material.Get("_Toggle_Hit"));
        // Large things pale less: a dragon that is struck five times a second would be a strobe light.
        flash = std::clamp(flash, 0.f, 1.f) * std::min(1.f, kFlashArea / glm::dot(vec3(t[1]), vec3(t[1])));
        vec4 state(flash, material.Get("_Dissolve_Slider", 1), material.lit, material.tiling);
        t = glm::transpose(t);
        return {{t[0], t[1], t[2]}, material.color * m.color, state};
    }

    // -- sheets

    struct FlatCall {
        // One past its last quad; the call begins where the one before it ended.
        size_t end; // in quads
        const Texture* texture;
    };

    void DrawSheets(const Frame& frame, const View& view, const mat4& look, vec2 pixels) {
        m_vertices.clear();
        m_calls.clear();
        for (const Sheet& sheet : frame.sheets) {
            if (view.layers >> sheet.layer & 1) AddSheet(sheet, look * sheet.transform, pixels);
        }
        if (m_vertices.empty()) return;
        size_t quads = m_vertices.size() / 4;
        // Has to come before the upload of the corners: their binding would otherwise be written
        // into the vertex array of the mesh drawn last.
        glBindVertexArray(m_flatArray);
        if (m_corners.size() < quads * 6) {
            // The corner pattern is the same for every quad, so it is only ever extended. It grows
            // to twice the need: 100 quads fill it for 200, and the next upload comes with the
            // 201st.
            for (uint32_t q = uint32_t(m_corners.size() / 6); q < quads * 2; ++q) {
                for (uint32_t corner : {0, 1, 2, 0, 2, 3}) m_corners.push_back(q * 4 + corner);
            }
            Upload(GL_ELEMENT_ARRAY_BUFFER, m_flatTriangles, m_corners, GL_STATIC_DRAW);
        }
        Upload(GL_ARRAY_BUFFER, m_flatVertices, m_vertices, GL_STREAM_DRAW);
        m_flat.Use();
        // Sheets cover the models and one another purely in the order in which they are listed.
        glDisable(GL_DEPTH_TEST);
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        size_t first = 0;
        for (const FlatCall& call : m_calls) {
            const GLuint texture = Ready(*call.texture).texture;
            glActiveTexture(GL_TEXTURE0);
            glBindTexture(GL_TEXTURE_2D, texture);
            glDrawElements(GL_TRIANGLES, GLsizei((call.end - first) * 6), GL_UNSIGNED_INT,
                           reinterpret_cast<void*>(first * 6 * sizeof(uint32_t)));
            first = call.end;
            ++drawCalls;
        }
    }

    // Appends the sheet's quads to m_vertices and extends m_calls. A call goes on across runs and
    // sheets while the texture stays the same, which keeps the drawing order.
    void AddSheet(const Sheet& sheet, const mat4& m, vec2 pixels) {
        const Rect& clip = sheet.clip.rect;
        bool clipped = clip.width > 0 || clip.height > 0;
        vec2 half = vec2(clip.width, clip.height) * 0.5f, middle = vec2(clip.x, clip.y) + half;
        // A clip that is empty in one direction would otherwise divide by zero below.
        half = glm::max(half, 1e-6f);
        vec2 hardness = clipped ? half / glm::max(sheet.clip.softness, 1e-3f) : vec2(1);
        // Neither perspective nor turn: x and y of the result depend on one coordinate each, as
        // Settle needs to move a quad by whole pixels.
        bool upright = m[0][3] == 0 && m[1][3] == 0 && m[3][3] == 1 && m[0][1] == 0 && m[1][0] == 0;
        const Quad* quad = sheet.canvas->quads.data();
        for (const Canvas::Run& run : sheet.canvas->runs) {
            const Texture& texture = run.texture ? *run.texture : m_white;
            // Passes over the quads of this run. The pointer has to arrive at run.end even so, or
            // the next run would draw them with its own texture.
            if (!texture.IsUnpacked(waits)) quad = sheet.canvas->quads.data() + run.end;
            for (const Quad* end = sheet.canvas->quads.data() + run.end; quad != end; ++quad) {
                FlatVertex corners[4];
                vec2 least(1e9f), most(-1e9f);
                for (int i = 0; i < 4; ++i) {
                    const Quad::Corner& c = quad->corners[i];
                    vec2 edge = clipped ? (c.at - middle) / half : vec2(0);
                    least = glm::min(least, edge);
                    most = glm::max(most, edge);
                    corners[i] = {m * vec4(c.at, 0, 1), c.uv, vec4(edge, hardness), c.color};
                    corners[i].color.a = uint8_t(c.color.a * sheet.alpha + 0.5f);
                }
                // Places are measured from -1 to 1 across the clip, so a quad wholly beyond one
                // side is dropped. Without a clip they are 0, and nothing is dropped.
                if (least.x >= 1 || least.y >= 1 || most.x <= -1 || most.y <= -1) continue; // all of it is cut away
                if (upright && texture.exact) Settle(corners, texture, pixels);
                if (m_calls.empty() || m_calls.back().texture != &texture) m_calls.push_back({0, &texture});
                m_vertices.insert(m_vertices.end(), corners, corners + 4);
                m_calls.back().end = m_vertices.size() / 4;
            }
        }
    }

    // A letter that comes out at its own size is moved onto whole pixels: it stays sharp. Other pictures join their
    // neighbours, and would part from them.
    static void Settle(FlatVertex (&corners)[4], const Texture& texture, vec2 pixels) {
        vec2 from = corners[0].at, across = vec2(corners[2].at) - from;
        // Corners 0 and 1 must share x, and 0 and 3 must share y; a slanted letter is left where
        // it is.
        if (corners[1].at.x != from.x || corners[3].at.y != from.y) return;
        vec2 shown = glm::abs(across) * pixels * 0.5f;
        vec2 own = glm::abs(corners[2].uv - corners[0].uv) * vec2(texture.width, texture.height);
        // Compares the size on the screen with the size in the texture, in pixels. Beyond a
        // twentieth of a pixel of difference the picture is scaled, and moving it would not
        // sharpen it.
        if (glm::any(glm::greaterThan(glm::abs(shown - own), vec2(0.05f)))) return;
        vec2 at = (from + 1.f) * 0.5f * pixels; // a hair above one half: neighbours must not part at the middle
        // Clip space spans 2 across the viewport, hence the factor. At 800 pixels a left edge at
        // 40.6 goes to floor(41.12) = 41, a move of 0.4 * 2 / 800 = 0.001.
        vec2 move = (glm::floor(at + 0.52f) - at) * 2.f / pixels;
        for (FlatVertex& corner : corners) {
            corner.at.x += move.x;
            corner.at.y += move.y;
        }
    }

    // -- on the graphics card

    template <class T> Uploaded* Kept(const T& thing) {
        auto* kept = static_cast<Uploaded*>(thing.uploaded.get());
        // What another renderer has uploaded counts as missing, since its names do not belong
        // here.
        return kept && kept->open == m_open ? kept : nullptr;
    }
    template <class T> Uploaded& Keep(const T& thing) {
        auto made = std::make_shared<Uploaded>(m_open);
        thing.uploaded = made;
        return *made;
    }

    // Uploads once and then trusts the kept copy: later changes to the mesh's vertices are not
    // noticed. It leaves the mesh's vertex array bound when it had to upload.
    const Uploaded& Ready(const Mesh& mesh) {
        if (Uploaded* kept = Kept(mesh)) return *kept;
        Uploaded& u = Keep(mesh);
        glGenVertexArrays(1, &u.array);
        glGenBuffers(1, &u.vertices);
        glGenBuffers(1, &u.triangles);
        glBindVertexArray(u.array);
        Upload(GL_ARRAY_BUFFER, u.vertices, mesh.vertices, GL_STATIC_DRAW);
        Upload(GL_ELEMENT_ARRAY_BUFFER, u.triangles, mesh.triangles, GL_STATIC_DRAW);
        Attribute<Mesh::Vertex>(0, 3, offsetof(Mesh::Vertex, at));
        Attribute<Mesh::Vertex>(1, 3, offsetof(Mesh::Vertex, normal));
        Attribute<Mesh::Vertex>(2, 2, offsetof(Mesh::Vertex, uv));
        ColorAttribute<Mesh::Vertex>(8, offsetof(Mesh::Vertex, color));
        return u;
    }

    // Sends the rows from changedTop up to changedBottom, or the whole picture the first time.
    // Unless nothing has changed, it binds the texture to unit 0, so callers bind what they need
    // after this call.
    Uploaded& Ready(const Texture& t) {
        Uploaded* u = Kept(t);
        if (u && t.changedTop >= t.changedBottom) return *u;
        bool fresh = !u;
        if (fresh) {
            u = &Keep(t);
            glGenTextures(1, &u->texture);
        }
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, u->texture);
        const bool plain = t.width * t.height == 1; // one colour, as most models have
        // Smaller copies keep distant pictures calm. Exact textures and targets go without them,
        // and a single pixel has none.
        const bool smaller = !t.exact && !t.target && !plain;
        if (fresh) {
            glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, t.width, t.height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
            GLint edge = t.repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
            GLint filter = plain ? GL_NEAREST : GL_LINEAR;
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smaller ? GL_LINEAR_MIPMAP_LINEAR : filter);
            if (t.target) MakeTarget(*u, t);
        }
        int top = fresh ? 0 : std::max(t.changedTop, 0),
            bottom = fresh ? t.height : std::min(t.changedBottom, t.height);
        if (!t.image.empty() && top < bottom) {
            // Colours go out multiplied by their alpha: edges blend without a dark rim.
            const Pixel* first = t.image.pixels.data() + size_t(top) * t.width;
            std::vector<Pixel> rows(first, first + size_t(bottom - top) * t.width);
            for (Pixel& p : rows)
                p = {uint8_t(p.r * p.a / 255), uint8_t(p.g * p.a / 255), uint8_t(p.b * p.a / 255), p.a};
            glTexSubImage2D(GL_TEXTURE_2D, 0, 0, top, t.width, bottom - top, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
            if (smaller) glGenerateMipmap(GL_TEXTURE_2D);
        }
        // An empty range, turned inside out, so that the check at the top finds nothing to do
        // until rows are marked again.
        t.changedTop = t.height;
        t.changedBottom = 0;
        return *u;
    }

    // Sets up two frames: one around the texture itself, for reading and showing, and one with
    // four samples per pixel and a depth buffer, for drawing. Both start out transparent.
    static void MakeTarget(Uploaded& u, const Texture& t) {
        GLint current; // a texture can be shown before anything is drawn into it: the view being drawn goes on
        glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &current);
        glGenFramebuffers(1, &u.frame);
        glBindFramebuffer(GL_FRAMEBUFFER, u.frame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, u.texture, 0);
        constexpr GLfloat kNothing[4] = {};
        // Clears obey the scissor, and the one in force belongs to the view being drawn. It is
        // switched on again below, because that view still relies on it.
        glDisable(GL_SCISSOR_TEST);
        glClearBufferfv(GL_COLOR, 0, kNothing);
        glGenFramebuffers(1, &u.smoothFrame);
        glGenRenderbuffers(2, u.buffers);
        glBindFramebuffer(GL_FRAMEBUFFER, u.smoothFrame);
        for (auto [buffer, format, use] : {std::tuple(u.buffers[0], GL_RGBA8, GL_COLOR_ATTACHMENT0),
                                           std::tuple(u.buffers[1], GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT)}) {
            glBindRenderbuffer(GL_RENDERBUFFER, buffer);
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, 4, format, t.width, t.height);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, use, GL_RENDERBUFFER, buffer);
        }
        glClearBufferfv(GL_COLOR, 0, kNothing);
        glEnable(GL_SCISSOR_TEST);
        glBindFramebuffer(GL_FRAMEBUFFER, GLuint(current));
    }

    Window& m_window;
    // Each Uploaded holds a share, so the flag can still be read after the renderer is gone.
    std::shared_ptr<bool> m_open = std::make_shared<bool>(true);
    Program m_solid{kSolidVertex, kSolidFragment}, m_sky{kSkyVertex, kSkyFragment}, m_flat{kFlatVertex, kFlatFragment};
    // Stands in where a material or run has no texture: multiplied by white, their own colour
    // remains.
    Texture m_white{Image(1, 1, {255, 255, 255})};
    Mesh m_square;     // fills a viewport, before all else in it
    TexturePtr m_seen; // the last picture that went through an effect
    GLuint m_instances = 0, m_flatVertices = 0, m_flatTriangles = 0, m_flatArray = 0, m_skyArray = 0;
    std::vector<Part> m_parts; // these keep their memory from frame to frame
    std::vector<FlatVertex> m_vertices;
    std::vector<FlatCall> m_calls;
    std::vector<uint32_t> m_corners;
};

}

// The OpenGL context must be current on this thread, since the constructor compiles shaders and
// makes buffers. It throws std::runtime_error when a program does not link.
std::unique_ptr<Renderer> MakeRenderer(Window& window) { return std::make_unique<GlRenderer>(window); }

}
