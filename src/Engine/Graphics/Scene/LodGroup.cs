namespace Engine.Graphics;

/// <summary>
/// One step of detail: it is shown while the group fills at least this part of the picture's height. A level
/// without renderers is allowed and shows nothing.
/// </summary>
public readonly record struct LodLevel(float ScreenHeight, params Renderer[] Renderers);

/// <summary>What becomes of a thing that stands before the <see cref="Camera.Subject"/>.</summary>
public enum Fading
{
    /// <summary>All of it fades, unless it is large.</summary>
    Whole,

    /// <summary>Only what covers the subject, as suits what one drives on.</summary>
    WhereItCovers,

    /// <summary>It is the subject.</summary>
    Never,
}

/// <summary>Shows one of several versions of an object, from the finest to the coarsest, by its size in the picture.</summary>
public sealed class LodGroup : Component
{
    private LodLevel[] levels = [];
    private Dissolve shown = new(-1, -1, 1);
    private Dissolve mainCamera = new(-1, -1, 1);

    /// <summary>From near to far. Renderers that belong to no level are always drawn.</summary>
    public IReadOnlyList<LodLevel> Levels => levels;

    /// <summary>Centre of the measured size, relative to the object.</summary>
    public Vector3 Center { get; set; }

    /// <summary>Height of the object in metres, before its own scale.</summary>
    public float Size { get; set; } = 1;

    public Fading Fading { get; set; }

    /// <summary>Shows the finest level whatever the size in the picture, as for what grows out of nothing in full view.</summary>
    public bool HoldsFinest { get; set; }

    /// <summary>The level for the camera that draws now; the count of levels when it is too small to be seen.</summary>
    internal int Current => shown.Level;

    private float Scale => Transform.LossyScale.Largest();

    /// <summary>From near to far, as in <see cref="Levels"/>.</summary>
    public void SetLevels(params LodLevel[] value)
    {
        SetGroup(null);
        levels = value;
        SetGroup(IsRunning ? this : null);
    }

    /// <summary>Measures <see cref="Center"/> and <see cref="Size"/> from the bounds of all renderers in the levels.</summary>
    public void RecalculateBounds()
    {
        var bounds = Bounds.Empty;
        foreach (var renderer in levels.SelectMany(level => level.Renderers))
            bounds = bounds.Include(renderer.Bounds);

        if (bounds.IsEmpty)
            return;

        var scale = Scale;
        Center = Transform.InverseTransformPoint(bounds.Center);
        Size = bounds.Size.Largest() / (scale > 0 ? scale : 1);
    }

    /// <param name="relativeHeight">Turns height by distance into the part of the picture that is filled.</param>
    /// <param name="step">How far levels dissolve into each other in this frame; null changes them at once.</param>
    internal void Choose(Camera camera, float relativeHeight, int finest, float? step)
    {
        var level = LevelFor(camera, relativeHeight, finest);
        shown = step is { } part ? mainCamera = mainCamera.Towards(level, part) : new Dissolve(level, level, 1);
    }

    /// <summary>The part of a renderer's pixels to show: positive from one side of the pattern, negative from the other.</summary>
    /// <param name="coarser">Asks for the next level instead, if there is one.</param>
    internal float ShareOf(uint itsLevels, bool coarser = false)
    {
        if (coarser)
            return shown.Level < levels.Length && IsIn(itsLevels, Math.Min(shown.Level + 1, levels.Length - 1)) ? 1 : 0;

        var (isNew, isOld) = (IsIn(itsLevels, shown.Level), IsIn(itsLevels, shown.Before));
        return (isNew, isOld) switch
        {
            (true, true) => 1,
            (true, false) => shown.Share,
            (false, true) => shown.Share - 1,
            _ => 0,
        };
    }

    protected override void OnEnabled()
    {
        RenderScene.Of(World).LodGroups.Add(this);
        SetGroup(this);
    }

    /// <summary>Without its group everything is drawn.</summary>
    protected override void OnDisabled()
    {
        RenderScene.Of(World).LodGroups.Remove(this);
        SetGroup(null);
    }

    private static bool IsIn(uint levels, int level) => level >= 0 && (levels >> level & 1) != 0;

    private int LevelFor(Camera camera, float relativeHeight, int finest)
    {
        var distance = camera.IsOrthographic ? 1 : Vector3.Distance(camera.Transform.Position, Transform.TransformPoint(Center));
        var height = Size * Scale * relativeHeight / MathF.Max(distance, 0.01f);
        // What has fewer levels than the setting skips still shows its last one.
        var level = Math.Clamp(finest, 0, Math.Max(0, levels.Length - 1));
        while (!HoldsFinest && level < levels.Length && height < levels[level].ScreenHeight)
            level++;

        return level;
    }

    private void SetGroup(LodGroup? group)
    {
        foreach (var renderer in levels.SelectMany(level => level.Renderers))
            (renderer.LodGroup, renderer.LodLevels) = (group, 0);

        for (var i = 0; i < levels.Length; i++)
        {
            foreach (var renderer in levels[i].Renderers)
                renderer.LodLevels |= 1u << i;
        }
    }

    /// <summary>The way from one level to another: how much of the new one is there already.</summary>
    private readonly record struct Dissolve(int Level, int Before, float Share)
    {
        public Dissolve Towards(int level, float step)
        {
            // What comes into being has nothing to dissolve from.
            if (Level < 0)
                return new Dissolve(level, level, 1);

            return level == Level ? this with { Share = MathF.Min(Share + step, 1) } : new Dissolve(level, Level, MathF.Min(step, 1));
        }
    }
}
