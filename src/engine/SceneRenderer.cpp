#include "engine/SceneRenderer.h"

#include "engine/Camera.h"
#include "engine/DrawList.h"
#include "engine/PostEffect.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "engine/gl/CardMemory.h"
#include "engine/gl/Painter.h"

#include <algorithm>
#include <limits>

namespace {

std::unique_ptr<Painter> painter;
/// What handlers want drawn over the picture in the making; none outside of one.
std::vector<DrawList::Extra>* extras = nullptr;
/// Changes that came of drawing itself, such as labels turned towards the camera. They are no reason to draw again.
unsigned ownChanges = 0;
unsigned targetsVersion = 0; ///< grows when the pictures of cameras with targets have changed

unsigned SceneVersion()
{
    return Scene::ChangeCount() - ownChanges;
}

/// Everything of a camera that can be set without the scene being told.
void AddSettings(std::vector<float>& settings, const Camera& camera)
{
    const Matrix4 transform = camera.ProjectionMatrix() * camera.ViewMatrix();
    const Rect& view = camera.Viewport;
    const Color& color = camera.ClearColor;
    settings.insert(settings.end(), std::begin(transform.m), std::end(transform.m));
    settings.insert(settings.end(), {view.x, view.y, view.width, view.height, color.r, color.g, color.b, color.a,
                                     float(camera.ClearMode), float(camera.Mask & 0xffff), float(camera.Mask >> 16)});
}

bool HaveChanged(const std::vector<std::pair<std::weak_ptr<const Picture>, unsigned>>& pictures)
{
    return std::ranges::any_of(pictures, [](const auto& shown) {
        const std::shared_ptr<const Picture> picture = shown.first.lock();
        return picture && picture->Version() != shown.second;
    });
}

void Clear(QOpenGLExtraFunctions& gl, const Camera& camera)
{
    if (camera.ClearMode == Camera::Clear::NOTHING)
        return;
    const Color color = camera.ClearColor;
    gl.glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    gl.glClear(GL_DEPTH_BUFFER_BIT | (camera.ClearMode == Camera::Clear::DEPTH ? 0 : GL_COLOR_BUFFER_BIT));
}

/// Draws into the camera's part of its target from here on.
TargetOnCard& Begin(const Camera& camera)
{
    GraphicsContext& context = *GraphicsContext::Get();
    QOpenGLExtraFunctions& gl = context.Gl();
    const Rect view = camera.PixelRect();
    auto& onCard = camera.Target()->OnCard.Get<TargetOnCard>(context);
    onCard.BeginDrawing(gl, *camera.Target());
    gl.glViewport(int(view.x), int(view.y), int(view.width), int(view.height));
    gl.glScissor(int(view.x), int(view.y), int(view.width), int(view.height));
    gl.glEnable(GL_SCISSOR_TEST);
    return onCard;
}

void Paint(const DrawList& list, const Camera& camera, TargetOnCard& seenIn, bool isFirst)
{
    const TargetOnCard& onCard = Begin(camera);
    if (isFirst)
        Clear(GraphicsContext::Get()->Gl(), camera);
    painter->Draw(list, camera.ProjectionMatrix() * camera.ViewMatrix(), onCard.HasSamples());
    for (const DrawList::Step& step : list.Steps())
        if (const auto* const shown = dynamic_cast<const PictureTexture*>(step.texture))
            seenIn.ShownPictures.emplace_back(shown->Source(), shown->Source()->Version());
}

} // namespace

bool SceneRenderer::IsAvailable()
{
    return GraphicsContext::Get() != nullptr;
}

int SceneRenderer::LargestPicture()
{
    const GraphicsContext* const context = GraphicsContext::Get();
    return context ? context->LargestPicture() : std::numeric_limits<int>::max();
}

bool SceneRenderer::HasRoomFor(const RenderTarget& target)
{
    const GraphicsContext* const context = GraphicsContext::Get();
    const auto* const onCard = context ? target.OnCard.Find<TargetOnCard>(*context) : nullptr;
    return !onCard || !onCard->IsRefused();
}

void SceneRenderer::WarmUp(std::shared_ptr<RenderTarget> target)
{
    GraphicsContext* const context = GraphicsContext::Get();
    if (!context || painter)
        return;
    context->WorkAside([context, target = std::move(target)] {
        painter = std::make_unique<Painter>(*context);
        auto& onCard = target->OnCard.Get<TargetOnCard>(*context);
        onCard.BeginDrawing(context->Gl(), *target);
        // Some drivers have other programs for sizes that are powers of two: fields are drawn 2048 wide and less high.
        PictureTexture texture(std::make_shared<Picture>(4, 3));
        painter->Draw(DrawList::OneOfEach(texture), {}, onCard.HasSamples());
        onCard.EndDrawing(context->Gl(), *target);
    });
}

bool SceneRenderer::Draw(const std::vector<Camera*>& cameras, const std::shared_ptr<RenderTarget>& target)
{
    GraphicsContext* const context = GraphicsContext::Get();
    if (!context) {
        DrawNow(cameras, target);
        return false;
    }
    const GraphicsContext::Current current(*context);
    TargetOnCard& onCard = target->OnCard.Get<TargetOnCard>(*context);
    TargetOnCard::State state{SceneVersion(), targetsVersion, {}};
    for (const Camera* camera : cameras)
        AddSettings(state.cameras, *camera);
    if (onCard.Drawn == state && !HaveChanged(onCard.ShownPictures))
        return false;
    DrawNow(cameras, target);
    onCard.Drawn = std::move(state);
    return true;
}

void SceneRenderer::DrawNow(const std::vector<Camera*>& cameras, std::shared_ptr<RenderTarget> target)
{
    const unsigned versionBefore = SceneVersion();
    if (GraphicsContext* const context = GraphicsContext::Get()) {
        const GraphicsContext::Current current(*context);
        if (!painter)
            painter = std::make_unique<Painter>(*context);
        auto& onCard = target->OnCard.Get<TargetOnCard>(*context);
        onCard.ShownPictures.clear();
        for (Camera* camera : cameras)
            DrawCamera(camera, target, &onCard);
        onCard.EndDrawing(context->Gl(), *target);
    } else {
        for (Camera* camera : cameras)
            DrawCamera(camera, target, nullptr);
    }
    ownChanges += SceneVersion() - versionBefore;
}

std::shared_ptr<RenderTarget> SceneRenderer::Unfinished(PostEffect* effect, const RenderTarget& target)
{
    const int pixel = effect ? effect->PixelSize(target.Height()) : 1;
    if (!effect || (pixel == 1 && !effect->material))
        return nullptr;
    const int width = (target.Width() + pixel - 1) / pixel;
    const int height = (target.Height() + pixel - 1) / pixel;
    const int samples = effect->Rows() > 0 ? 1 : target.Samples();
    std::shared_ptr<RenderTarget>& picture = effect->m_Unfinished;
    if (!picture || picture->Width() != width || picture->Height() != height || picture->Samples() != samples) {
        picture = std::make_shared<RenderTarget>(width, height, samples);
        picture->Filtering = Texture::Filter::NEAREST;
        picture->Mipmaps = false;
    }
    return picture;
}

void SceneRenderer::Finish(const PostEffect& effect, const Camera& camera)
{
    GraphicsContext& context = *GraphicsContext::Get();
    RenderTarget& picture = *effect.m_Unfinished;
    picture.OnCard.Get<TargetOnCard>(context).EndDrawing(context.Gl(), picture);
    Begin(camera);
    const RenderTarget& target = *camera.Target();
    context.Gl().glViewport(0, 0, target.Width(), target.Height());
    const float pixel = float(effect.PixelSize(target.Height()));
    const Vector2 part{float(target.Width()) / (pixel * float(picture.Width())),
                       float(target.Height()) / (pixel * float(picture.Height()))};
    painter->DrawPicture(picture, part, effect.material.get());
}

void SceneRenderer::DrawCamera(Camera* camera, const std::shared_ptr<RenderTarget>& target, TargetOnCard* onCard)
{
    const Handle<Camera> drawn = camera; // handlers may destroy it
    const Handle<PostEffect> effect = camera->Object()->Find<PostEffect>();
    const std::shared_ptr<RenderTarget> unfinished = onCard ? Unfinished(effect, *target) : nullptr;
    std::shared_ptr<RenderTarget> ownTarget = std::exchange(camera->m_Target, unfinished ? unfinished : target);
    if (camera->ClearMode == Camera::Clear::SKY || camera->ClearMode == Camera::Clear::COLOR)
        target->m_ClearColor = camera->ClearColor;

    Camera::BeforeCulling(camera);
    static DrawList list;
    if (drawn && onCard) {
        list.Fill(*camera);
        camera->LastPicture = {list.TriangleCount(), int(list.Steps().size())};
        Paint(list, *camera, *onCard, true);
        camera->m_Target = target;
        if (unfinished && effect)
            Finish(*effect, *camera);
    }

    std::vector<DrawList::Extra> wanted;
    std::vector<DrawList::Extra>* const outerExtras = std::exchange(extras, &wanted);
    if (drawn)
        Camera::AfterDrawing(camera);
    extras = outerExtras;
    if (drawn && onCard && !wanted.empty()) {
        static DrawList over; // the other keeps what it has placed
        over.Fill(*camera, wanted);
        Paint(over, *camera, *onCard, false);
    }
    if (drawn)
        camera->m_Target = std::move(ownTarget);
}

void SceneRenderer::DrawOver(Renderer* renderer, std::shared_ptr<Material> material)
{
    if (extras && renderer && material)
        extras->emplace_back(renderer, std::move(material));
}

void SceneRenderer::DrawTargets()
{
    // What is set on a camera, the scene is told here, once a frame.
    static std::vector<float> s_Settings;
    std::vector<float> settings;
    for (const Camera* camera : Camera::s_Enabled)
        AddSettings(settings, *camera);
    if (settings != s_Settings)
        Scene::MarkChanged();
    s_Settings = std::move(settings);

    std::vector<Camera*> cameras = Camera::s_Enabled;
    std::erase_if(cameras, [](const Camera* camera) { return !camera->Target(); });
    std::ranges::sort(cameras, {}, [](const Camera* camera) { return std::pair(camera->Depth, camera->Number()); });
    bool haveChanged = false;
    while (!cameras.empty()) {
        const std::shared_ptr<RenderTarget> target = cameras.front()->Target();
        const auto others = std::ranges::stable_partition(
            cameras, [&target](const Camera* camera) { return camera->Target() == target; });
        const std::vector<Camera*> together(cameras.begin(), others.begin());
        cameras.erase(cameras.begin(), others.begin());
        haveChanged |= Draw(together, target);
    }
    targetsVersion += haveChanged;
}

unsigned SceneRenderer::TextureId(const RenderTarget& target)
{
    GraphicsContext* const context = GraphicsContext::Get();
    const auto* const onCard = context ? target.OnCard.Find<TargetOnCard>(*context) : nullptr;
    return onCard ? onCard->Id() : 0;
}

bool SceneRenderer::Read(const RenderTarget& target, int x, int y, Picture& into)
{
    GraphicsContext* const context = GraphicsContext::Get();
    const auto* const onCard = context ? target.OnCard.Find<TargetOnCard>(*context) : nullptr;
    if (!onCard)
        return false;
    const GraphicsContext::Current current(*context);
    QOpenGLExtraFunctions& gl = context->Gl();
    std::vector<unsigned char> pixels(size_t(into.Width()) * into.Height() * 4);
    onCard->BindForReading(gl);
    gl.glPixelStorei(GL_PACK_ALIGNMENT, 4);
    gl.glReadPixels(x, y, into.Width(), into.Height(), GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    gl.glBindFramebuffer(GL_FRAMEBUFFER, 0);
    const bool hasAlpha = into.PixelFormat() == Picture::Format::RGBA32;
    unsigned char* to = into.EditBytes().data();
    for (size_t i = 0; i < pixels.size(); i += 4) {
        const int alpha = pixels[i + 3];
        for (int part = 0; part < 3; ++part) {
            const int value = pixels[i + part];
            // Back to colours that know nothing of their alpha; without alpha it is the picture on black.
            *to++ = static_cast<unsigned char>(hasAlpha && alpha > 0 ? std::min(255, (value * 255 + alpha / 2) / alpha)
                                                                     : value);
        }
        if (hasAlpha)
            *to++ = static_cast<unsigned char>(alpha);
    }
    return true;
}

void SceneRenderer::Shutdown()
{
    GraphicsContext::Shutdown(); // first: it ends what still goes on beside
    painter.reset();
}
