namespace TheOrvanel;

/// <summary>Cuts the grass on its way, while it is enabled.</summary>
public sealed class GrassCutter : Component, ILateUpdate
{
    private Vector3 last;

    public float CutterRadius { get; set; } = 1;

    public void LateUpdate()
    {
        var position = Transform.Position;
        if (position != last)
            GrassManager.CutEverywhere(last, position, CutterRadius);

        last = position;
    }

    protected override void OnEnabled() => last = Transform.Position;
}
