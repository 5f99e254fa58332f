/*
 * Plugs a virtual joystick into SDL and moves its sticks, triggers and buttons, so that input
 * arrives as SDL events like that of a real controller. Play turns recorded events into PlugIn,
 * PlugOut, Push and Press; the last two need the handle that PlugIn opens. In the other direction
 * SDL calls Rumble, which finds the object through a GCHandle and lets Feel keep the figures that
 * Describe reports.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using Engine.Input;
using SDL;
using static SDL.SDL3;

namespace Engine.Platform.Desktop;

/// <summary>A game controller without hardware. What it does comes back through the system, as if somebody held it.</summary>
/// <param name="vendor">With the product it tells the system what stands on the buttons.</param>
internal sealed unsafe class VirtualController(ushort vendor = 0, ushort product = 0) : IDisposable
{
    private SDL_JoystickID id;
    private SDL_Joystick* handle;
    private GCHandle self;

    /// <summary>How often the motor was made to turn faster.</summary>
    public int Impacts { get; private set; }

    /// <summary>0 to 1.</summary>
    public float Strongest { get; private set; }

    /// <summary>How strongly the motor turns, 0 to 1.</summary>
    public float Felt { get; private set; }

    public void PlugIn()
    {
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_JOYSTICK).Require();
        // SDL keeps only a number for the callback, so this handle leads back to the object and
        // keeps it from being collected while plugged in.
        self = GCHandle.Alloc(this);
        SDL_VirtualJoystickDesc description;
        SDL_INIT_INTERFACE(out description);
        description.type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD;
        description.vendor_id = vendor;
        description.product_id = product;
        description.naxes = (ushort)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_COUNT;
        // Buttons are numbered as in SDL_GamepadButton, so the count must reach past the highest
        // one that Keys maps.
        description.nbuttons = (ushort)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT + 1;
        description.userdata = GCHandle.ToIntPtr(self);
        description.Rumble = &Rumble;
        id = SDL_AttachVirtualJoystick(&description);
        handle = SDL_OpenJoystick(id);
        if (handle is null)
            throw SdlCheck.Failure(nameof(SDL_AttachVirtualJoystick));
    }

    /// <summary>
    /// Undoes PlugIn. The GCHandle is freed only after detaching and closing, because Rumble
    /// resolves it.
    /// </summary>
    public void PlugOut()
    {
        SDL_DetachVirtualJoystick(id).Require();
        SDL_CloseJoystick(handle);
        handle = null;
        Felt = 0;
        self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_JOYSTICK);
    }

    /// <summary>Does what an input file says.</summary>
    public void Play(InputEvent input)
    {
        switch (input.Kind)
        {
            case InputKind.Controller when input.Id == (int)ControllerKind.None:
                PlugOut();
                break;
            case InputKind.Controller:
                PlugIn();
                break;
            case InputKind.Stick:
                Push(input.Position);
                break;
            case InputKind.Key:
                Press(input.KeyCode, input.IsDown);
                break;
        }
    }

    public void Push(Vector2 stick)
    {
        SetAxis(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, stick.X);
        // SDL counts down as positive, the engine ahead; GameController turns the sign back.
        SetAxis(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, -stick.Y);
    }

    public void Press(Key key, bool isDown)
    {
        // A trigger's axis rests at its lowest value, so released is -1; 0 would be half pulled.
        if (key == Key.LeftTrigger)
            SetAxis(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER, isDown ? 1 : -1);
        else if (key == Key.RightTrigger)
            SetAxis(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, isDown ? 1 : -1);
        else
            SDL_SetJoystickVirtualButton(handle, ButtonOf(key), isDown).Require();

        // Or the system would miss a button that goes down and up within a frame.
        SDL_UpdateJoysticks();
    }

    /// <summary>For <c>--stats</c>.</summary>
    public JsonObject Describe() => new() { ["impacts"] = Impacts, ["strongest"] = Math.Round(Strongest, 2) };

    /// <summary>
    /// A null handle marks a controller already plugged out, so nothing is released twice.
    /// </summary>
    public void Dispose()
    {
        if (handle is not null)
            PlugOut();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Rumble(nint self, ushort low, ushort high)
    {
        if (GCHandle.FromIntPtr(self).Target is VirtualController controller)
            controller.Feel(Math.Max(low, high) / (float)ushort.MaxValue);

        return true;
    }

    /// <summary>
    /// Throws when no button maps to the key.
    /// </summary>
    private static int ButtonOf(Key key) => (int)Enum.GetValues<SDL_GamepadButton>().First(button => Keys.FromSystem(button) == key);

    /// <summary>
    /// Only a rise counts: 0.5, 0.8, 0.3, 0.6 makes three impacts, with 0.8 the strongest.
    /// </summary>
    private void Feel(float strength)
    {
        if (strength > Felt)
            Impacts++;

        Felt = strength;
        Strongest = Math.Max(Strongest, strength);
    }

    private void SetAxis(SDL_GamepadAxis axis, float way) =>
        SDL_SetJoystickVirtualAxis(handle, (int)axis, (short)(Math.Clamp(way, -1, 1) * short.MaxValue)).Require();
}
