namespace Engine.Graphics;

/// <summary>Finds what a camera, or the sun, can see of a scene.</summary>
internal sealed class ScenePicker(RenderScene scene)
{
    private const float DissolveSeconds = 0.3f;

    /// <summary>Metres above the ground up to which something out of view may throw a shadow into it.</summary>
    private const float StandInHeight = 5;

    private readonly List<Renderer> standIns = [];
    private float relativeHeight;
    private LineOfSight? sight;

    /// <summary>Chooses the level of detail of everything for a camera; its shadows then use the same.</summary>
    public void ChooseDetail(Camera camera, float elapsedSeconds)
    {
        var settings = scene.Pipeline;
        sight = LineOfSight.Of(camera);
        relativeHeight = camera.ProjectionMatrix.M22 / 2 * settings.LodBias;
        float? step = settings.LodCrossFade && camera == scene.MainCamera ? elapsedSeconds / DissolveSeconds : null;
        foreach (var group in scene.LodGroups)
            group.Choose(camera, relativeHeight, settings.MaximumLodLevel, step);
    }

    /// <summary>
    /// Where the things are that cast for all others, as far as the camera sees their shadows; empty where everything casts for itself.
    /// </summary>
    /// <param name="sunbeam">See <see cref="DrawList.Sunbeam"/>.</param>
    public Bounds FindStandIns(Camera camera, Vector3 sunbeam)
    {
        standIns.Clear();
        var place = Bounds.Empty;
        if (scene.Pipeline.MainLightShadows)
            return place;

        var renderers = scene.Renderers;
        for (var i = 0; i < renderers.Count; i++)
        {
            var renderer = renderers[i];
            if (renderer.ShadowCasting is ShadowCasting.ShadowsOnly or ShadowCasting.StandIn
                && LayerMask.Contains(camera.CullingMask, renderer.Object.Layer))
            {
                standIns.Add(renderer);
            }
        }

        var view = camera.GetFrustum();
        for (var i = standIns.Count - 1; i >= 0; i--)
        {
            var bounds = standIns[i].Bounds;
            if (IsStoodInFor(standIns[i]))
                standIns.RemoveAt(i);
            else if (view.Intersects(bounds, sunbeam * StandInHeight))
                place = place.Include(bounds);
        }

        return place;
    }

    public void Pick(DrawList list, in Frustum frustum, int layers)
    {
        (list.Frustum, list.RelativeHeight, list.Sight) = (frustum, relativeHeight, list.IsShadowPass ? null : sight);
        list.ShadowReach = scene.Pipeline.ShadowDistance;
        var renderers = list.IsShadowPass && !scene.Pipeline.MainLightShadows ? standIns : scene.Renderers;
        for (var i = 0; i < renderers.Count; i++)
        {
            var renderer = renderers[i];
            if (!IsWanted(list, renderer.ShadowCasting) || !LayerMask.Contains(layers, renderer.Object.Layer))
                continue;

            var share = renderer.LodGroup?.ShareOf(renderer.LodLevels, coarser: list.IsShadowPass && scene.Pipeline.CoarseShadows) ?? 1;
            if (share == 0)
                continue;

            var bounds = renderer.Bounds;
            if (!frustum.Intersects(bounds))
                continue;

            var meetsShadows = list.MeetsShadows(bounds);
            if (list.Cover is not null && (!meetsShadows || IsStoodInFor(renderer)))
                continue;

            var count = list.Count;
            list.Traits = new DrawTraits(
                bounds.Center, renderer.ReceivesShadows, meetsShadows, IsTwoSided(list, renderer.ShadowCasting), share);
            if (renderer.LodGroup is { } group)
                list.Place(bounds, group.Fading);

            if (list.Traits.Opacity != 1)
            {
                // One would see two levels of detail through each other.
                if (share < 0)
                    continue;

                list.Traits = list.Traits with { Share = 1 };
            }

            renderer.Submit(list);
            if (list.Count > count)
                list.Lowest = MathF.Min(list.Lowest, bounds.Min.Y);
        }
    }

    /// <summary>The coarse shape would throw spots on the fine one.</summary>
    private bool IsStoodInFor(Renderer renderer)
    {
        foreach (var standIn in standIns)
        {
            // A single shape for the whole goes before outlines, and these go before what is seen.
            if (standIn.ShadowCasting > renderer.ShadowCasting && standIn.Transform.Parent is { } whole && renderer.Transform.IsBelow(whole))
                return true;
        }

        return false;
    }

    private bool IsWanted(DrawList list, ShadowCasting casting) => list.IsShadowPass
        ? casting == ShadowCasting.ShadowsOnly
            || (casting != ShadowCasting.Off && casting == ShadowCasting.StandIn != scene.Pipeline.MainLightShadows)
        : casting is not (ShadowCasting.ShadowsOnly or ShadowCasting.StandIn);

    private static bool IsTwoSided(DrawList list, ShadowCasting casting) => list.IsShadowPass && casting == ShadowCasting.TwoSided;
}
