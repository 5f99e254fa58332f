using Engine.Graphics;
using Engine.UI;
using Managers;

namespace Game.Films;

/// <summary>Lets the whole game rest while it exists: its time, its picture, its screens and its sounds. Then all goes on as before.</summary>
/// <param name="camera">Sees what is shown instead.</param>
/// <param name="order">Of the canvas that lies over it.</param>
internal sealed class Intermission(Camera camera, int order) : Component
{
    protected override void OnEnabled()
    {
        World.Clock.IsHeld = true;
        RenderScene.Of(World).OnlyCamera = camera;
        World.Get<UserInterface>().LowestOrder = order;
        SoundManager.SuspendAll();
    }

    protected override void OnDisabled()
    {
        World.Clock.IsHeld = false;
        RenderScene.Of(World).OnlyCamera = null;
        World.Get<UserInterface>().LowestOrder = int.MinValue;
        SoundManager.ResumeAll();
    }
}
