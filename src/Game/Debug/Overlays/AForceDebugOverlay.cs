using Engine.Preferences;
using ImGuiNET;
using Kestrun.AForce;
using Kestrun.Whirlix;

namespace Game.Debug.Overlays;

/// <summary>What keeps the whirlix from leaving a groove in soft ground, the first thing first.</summary>
public enum AForceDebugPipelineStatus
{
    OK,

    /// <summary>No whirlix has one to leave.</summary>
    NoEmitter,

    /// <summary>Soft ground keeps no tracks on this quality tier.</summary>
    NoSystem,

    /// <summary>The ground is too hard.</summary>
    NoProfile,

    /// <summary>Nothing was painted lately.</summary>
    NoStamp,

    /// <summary>The groove has too few pixels to be seen well.</summary>
    WeakStamp,
}

/// <summary>Tells whether soft ground keeps the groove of the whirlix, and why not. Left open, it is there again after the next start.</summary>
public sealed class AForceDebugOverlay : DebugReadout
{
    private const string OpenKey = "AForce.DebugOverlay.Enabled";
    private const float FewPixels = 6;

    private AForceStampEmitter? emitter;
    private AForceDebugTrailPlane picture = null!;

    protected override string Title => "Tracks";

    protected override int Lines => 5;

    public static bool WasOpen(GameWorld world) => world.Find<PreferenceStore>()?.GetInt(OpenKey) == 1;

    protected override void OnCreated()
    {
        World.Find<PreferenceStore>()?.SetInt(OpenKey, 1);
        picture = Object.Add(new AForceDebugTrailPlane { Enabled = false });
    }

    protected internal override void Close()
    {
        World.Find<PreferenceStore>()?.SetInt(OpenKey, 0);
        base.Close();
    }

    protected override void Draw()
    {
        base.Draw();
        ImGui.BeginDisabled(emitter?.Tracks is null);
        if (ImGui.Button("Stamp here"))
            emitter!.StampHere();

        ImGui.EndDisabled();
        var isShown = picture.Enabled;
        ImGui.SameLine();
        if (ImGui.Checkbox("Picture on land", ref isShown))
            picture.Enabled = isShown;
    }

    protected override string Describe()
    {
        var whirlix = CurrentWhirlix.Instance.Controller;
        emitter = whirlix?.Object.GetInChildren<AForceStampEmitter>();
        var status = StatusOf(emitter);
        if (whirlix is null || emitter is null)
            return $"STATUS: {status}";

        var (tracks, profile) = (emitter.Tracks, emitter.Profile);
        picture.Tracks = tracks;
        return $"""
            SYS: {(tracks is null ? "off on this tier" : $"{tracks.Quality.TextureSize} px for {tracks.Quality.Side:0} m")}
            EMIT: grounded={(whirlix.DrawsTrack ? 1 : 0)} spd={whirlix.GetPlanarSpeedKmh():0.#}
            PROF: {whirlix.CurrentSurfaceType} {(profile is null ? "is hard" : $"≈ {PixelsAcross(tracks, profile):0.#} px")}
            RT: stamps={tracks?.StampCount ?? 0} age={(tracks?.SecondsSinceStamp is { } age ? $"{age:0.0}" : "n/a")}
            STATUS: {status}
            """;
    }

    private static float PixelsAcross(AForceSystem? tracks, AForceSurfaceProfileSO? profile) =>
        tracks is null || profile is null ? 0 : profile.StampRadiusMeters * 2 / tracks.Quality.Side * tracks.Quality.TextureSize;

    private static AForceDebugPipelineStatus StatusOf(AForceStampEmitter? emitter) =>
        emitter is null ? AForceDebugPipelineStatus.NoEmitter
        : emitter.Tracks is not { } tracks ? AForceDebugPipelineStatus.NoSystem
        : emitter.Profile is not { } profile ? AForceDebugPipelineStatus.NoProfile
        : tracks.SecondsSinceStamp is null ? AForceDebugPipelineStatus.NoStamp
        : PixelsAcross(tracks, profile) < FewPixels ? AForceDebugPipelineStatus.WeakStamp
        : AForceDebugPipelineStatus.OK;
}
