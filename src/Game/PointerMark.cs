/*
 * Paints a square at the pointer with nothing but clears of the colour buffer, so it needs no
 * shader or mesh. Each frame the component copies the pointer's state into its centre and size,
 * and the renderer looks that component up in the host's world and reads both.
 */
using Engine.Input;
using Engine.Platform;
using Silk.NET.OpenGL;

namespace Game;

/// <summary>A square that follows the pointer and grows while it is pressed: shows that window and input work.</summary>
public sealed class PointerMark : Component, IFrameUpdate
{
    private PlayerInput input = null!;

    public Vector2 Center { get; private set; }

    public float Size { get; private set; }

    public void FrameUpdate()
    {
        Center = input.Pointer.Position;
        Size = input.Pointer.IsHeld ? 120 : 60;
    }

    protected override void OnCreated() => input = World.Get<PlayerInput>();
}

/// <summary>Draws the mark on a plain sky.</summary>
internal sealed class MarkRenderer(GameHost host, GraphicsContext context) : IFrameRenderer
{
    private readonly GL gl = GL.GetApi(context.GetProcAddress);

    public DrawFigures Figures => new(2, 0);

    public void Draw()
    {
        // A frame that drew the mark leaves the scissor test on, and it limits clears too: the sky
        // would fill only the old square.
        gl.Disable(EnableCap.ScissorTest);
        Fill(0.45f, 0.75f, 0.95f);
        if (host.World.FindFirst<PointerMark>() is not { } mark)
            return;

        // A centre of (100, 100) with size 60 gives the corner (70, 70).
        var corner = mark.Center - new Vector2(mark.Size / 2);
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor((int)corner.X, (int)corner.Y, (uint)mark.Size, (uint)mark.Size);
        Fill(1, 0.5f, 0.1f);
    }

    public void Dispose() => gl.Dispose();

    private void Fill(float red, float green, float blue)
    {
        gl.ClearColor(red, green, blue, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }
}
