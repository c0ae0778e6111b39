#pragma once

#include "engine/Texture.h"

#include <vector>

class Camera;
class Material;
class PostEffect;
class Renderer;
class TargetOnCard;

/// Turns what cameras see into pictures on the graphics card, in a context of its own that shares its textures with the
/// interface's. Main thread only, best outside the interface's drawing (MainLoop::Drawing); whatever context was
/// current stays current. Without a graphics card nothing is drawn and every texture id is 0.
class SceneRenderer
{
public:
    static bool IsAvailable();
    static int LargestPicture(); ///< that the card can draw, in pixels each way
    /// False when the card refused to make a target that something was drawn into: its picture is empty.
    static bool HasRoomFor(const RenderTarget& target);
    /// Gets the card and a target ready on a thread of its own, so that the first picture comes sooner: most drivers,
    /// above all those that draw in software, compile a program when something is first drawn with it.
    static void WarmUp(std::shared_ptr<RenderTarget> target);

    /// Draws what these cameras see, one over the other, unless it would be the picture that the target holds already.
    /// True if it drew: then show the target again.
    static bool Draw(const std::vector<Camera*>& cameras, const std::shared_ptr<RenderTarget>& target);
    /// The target's picture for the interface: first row at the bottom, colours multiplied by alpha. The id stays the
    /// same as long as the target lives.
    static unsigned TextureId(const RenderTarget& target);

    /// For handlers of Camera::AfterDrawing: draws a renderer once more, with another material, on top of the picture.
    static void DrawOver(Renderer* renderer, std::shared_ptr<Material> material);

    /// Frees everything on the graphics card; before the application object goes.
    static void Shutdown();

private:
    friend class Camera;
    friend class MainLoop;
    friend class RenderTarget;
    /// Draws every enabled camera that has a target of its own, where something changed.
    static void DrawTargets();
    static void DrawNow(const std::vector<Camera*>& cameras, std::shared_ptr<RenderTarget> target);
    static void DrawCamera(Camera* camera, const std::shared_ptr<RenderTarget>& target, TargetOnCard* onCard);
    /// What the camera draws into, if its picture takes another step to the target.
    static std::shared_ptr<RenderTarget> Unfinished(PostEffect* effect, const RenderTarget& target);
    static void Finish(const PostEffect& effect, const Camera& camera);
    /// False when the card knows nothing of the target.
    static bool Read(const RenderTarget& target, int x, int y, Picture& into);
};
