/*
 * Offers sliders for two path curvatures and the mid stick fraction, and stores a moved value in
 * the Overrides of the movement resolver. Draw takes that resolver from the first whirlix it
 * finds, then reads the values afresh each frame rather than keeping its own. OnDisabled clears
 * the overrides through the same resolver.
 */
using Autofac;
using ImGuiNET;
using Kestrun.Whirlix;
using Managers.Installer;

namespace Game.Debug.Overlays;

/// <summary>Tunes the steering, also in the midst of a run. All is as before when it closes.</summary>
public sealed class WhirlixHandlingSteerDebugOverlay : DebugOverlay
{
    /// <summary>In letters.</summary>
    private const float Width = 21;

    private static readonly Vector4 Note = new(1, 0.85f, 0.35f, 1);

    /// <summary>
    /// Kept once found, so that OnDisabled can still clear the overrides when the whirlix is gone.
    /// Until then it is null, and closing the window has nothing to clear.
    /// </summary>
    private IMovementAbSettingsResolver? movement;

    /// <summary>It may be shown before there are services.</summary>
    private SpeedUnit? speedUnit;

    protected override string Title => "Handling Steer";

    protected override void OnDisabled()
    {
        base.OnDisabled();
        movement?.Overrides.ClearAll();
    }

    protected override void Draw()
    {
        var whirlix = CurrentWhirlix.Instance.Controller;
        movement ??= whirlix?.Services.Movement;
        if (whirlix is null || movement is null)
        {
            ImGui.TextUnformatted("Waiting for a whirlix");
            // It finds its place by its size.
            ImGui.Dummy(new Vector2(Width * ImGui.GetFontSize(), 4 * ImGui.GetFrameHeightWithSpacing()));
            return;
        }

        speedUnit ??= ManagerInstaller.MainContainer!.Resolve<SpeedUnit>();
        var (tried, handling, speed) = (movement.Overrides, whirlix.Handling, whirlix.GetPlanarSpeedKmh());
        var (low, high) = (movement.GetPathTurnCurvature(handling), movement.GetPathTurnCurvatureHighSpeed(handling));
        // Written before the sliders change low and high, so a move shows in this line one frame
        // later.
        ImGui.TextUnformatted(
            $"Effective @ {speed:F0} km/h (players read {speedUnit.FromKmh(speed):F0}): {handling.BlendPathTurnCurvature(speed, low, high):F3}");
        const float least = HandlingSteerOverrideStore.LeastCurvature, most = HandlingSteerOverrideStore.MostCurvature;
        // An override is set only when its slider moves. Setting it on each frame would turn
        // untouched values into overrides, and the line at the end would never say that there is
        // none.
        if (Slide($"Path Turn Curvature (0-{handling.PathTurnCurvatureBlendStartSpeedKmh:F0})", ref low, least, most))
            tried.PathTurnCurvature = low;

        if (Slide($"High Path Curvature ({handling.PathTurnCurvatureBlendEndSpeedKmh:F0}+)", ref high, least, most))
            tried.PathTurnCurvatureHighSpeed = high;

        // A tried value wins; while that is null, the slider stands at the whirlix's own fraction.
        var middle = tried.SteerAngleMidStickFraction ?? handling.SteerAngleMidStickFraction;
        if (Slide("Mid Stick Fraction", ref middle, HandlingSteerOverrideStore.LeastMidStick, HandlingSteerOverrideStore.MostMidStick))
            tried.SteerAngleMidStickFraction = middle;

        // The line is always there, or the window would grow over others.
        if (tried.AnyOverride)
            ImGui.TextColored(Note, "Override until this window closes");
        else
            ImGui.TextDisabled("No override");
    }

    /// <summary>True while it is being moved.</summary>
    private static bool Slide(string name, ref float value, float least, float most)
    {
        ImGui.SetNextItemWidth(Width * ImGui.GetFontSize());
        // What follows ## is not drawn but still tells the sliders apart for ImGui. The visible
        // name is part of the number format, so a percent sign in it would be read as a
        // placeholder. AlwaysClamp also holds typed numbers within the range.
        return ImGui.SliderFloat($"##{name}", ref value, least, most, $"{name}: %.3f", ImGuiSliderFlags.AlwaysClamp);
    }
}
