namespace Engine.Motion;

/// <summary>Leads one value from where it is found at the start to its target.</summary>
internal sealed class ValueTween<T>(Func<T> get, Action<T> set, T to, float seconds, Func<T, T, float, T> mix) : Tween(seconds)
{
    private T from = default!;

    private protected override void Start() => from = get();

    private protected override void Apply(int loop, float fraction) => set(mix(from, to, fraction));
}

/// <summary>Swings something around its resting place and comes back to it.</summary>
internal sealed class ShakeTween(Func<Vector3> get, Action<Vector3> set, Vector3[] swings, float seconds) : Tween(seconds)
{
    private Vector3 rest;

    private protected override void Start() => rest = get();

    private protected override void Apply(int loop, float fraction)
    {
        // Each swing leads to the next; the last one leads home.
        var way = fraction * (swings.Length + 1);
        var index = (int)MathF.Min(way, swings.Length);
        var offset = Vector3.Lerp(SwingAt(index - 1), SwingAt(index), Easing.At(Ease.InOutSine, way - index));
        set(rest + offset);
    }

    private Vector3 SwingAt(int index) => index >= 0 && index < swings.Length ? swings[index] : Vector3.Zero;
}
