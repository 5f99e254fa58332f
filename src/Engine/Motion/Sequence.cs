namespace Engine.Motion;

/// <summary>
/// Tweens, pauses and calls on one time line, which plays, loops and dies as one. What is put into it no longer plays by
/// itself. Complete it in the frame that makes it.
/// </summary>
public sealed class Sequence : Tween
{
    private readonly List<Item> items = [];
    private float lastStart;
    private float at = -1;
    private int loopAt;

    internal Sequence() : base(0) => Ease = Ease.Linear;

    /// <summary>Plays when everything before it has ended.</summary>
    public Sequence Append(Tween tween) => Insert(Duration, tween);

    /// <summary>Starts together with what was put in last.</summary>
    public Sequence Join(Tween tween) => Insert(lastStart, tween);

    /// <summary>Starts so many seconds after the beginning.</summary>
    public Sequence Insert(float seconds, Tween tween)
    {
        if (double.IsInfinity(tween.TotalDuration))
            throw new ArgumentException("An endless tween would keep its sequence from ending; loop the sequence.", nameof(tween));

        tween.IsNested = true;
        return Add(new Item(seconds, seconds + (float)tween.TotalDuration, tween, null));
    }

    public Sequence AppendPause(float seconds)
    {
        lastStart = Duration;
        Duration += MathF.Max(seconds, 0);
        return this;
    }

    public Sequence AppendCall(Action call) => InsertCall(Duration, call);

    public Sequence InsertCall(float seconds, Action call) => Add(new Item(seconds, seconds, null, call));

    internal override void KillMatching(object key, bool complete)
    {
        base.KillMatching(key, complete);
        foreach (var item in items)
            item.Tween?.KillMatching(key, complete);
    }

    private protected override void Start()
    {
    }

    private protected override void Apply(int loop, float fraction)
    {
        if (loop != loopAt)
            EnterLoop(loop);

        MoveTo(Duration * Numbers.Clamp01(fraction));
    }

    private protected override void ApplyStart()
    {
        for (var i = items.Count - 1; i >= 0; i--)
            items[i].Tween?.Rewind();

        at = -1;
        loopAt = 0;
    }

    private protected override void Release()
    {
        foreach (var item in items)
            item.Tween?.End();

        base.Release();
    }

    private Sequence Add(Item item)
    {
        var index = items.Count;
        while (index > 0 && items[index - 1].Start > item.Start)
            index--;

        items.Insert(index, item);
        lastStart = item.Start;
        Duration = MathF.Max(Duration, item.End);
        return this;
    }

    /// <summary>Plays the rest of the loop before, so that a long frame leaves nothing out.</summary>
    private void EnterLoop(int loop)
    {
        var wentBack = LoopKind == LoopKind.BackAndForth && loopAt % 2 == 1;
        MoveTo(wentBack ? 0 : Duration);
        if (LoopKind == LoopKind.Restart)
            ApplyStart();

        loopAt = loop;
    }

    private void MoveTo(float position)
    {
        // Moved on first: a call within may kill the sequence and so come here again.
        var before = at;
        at = position;
        if (position >= before)
            PlayForwards(before, position);
        else
            PlayBackwards(before, position);
    }

    private void PlayForwards(float before, float position)
    {
        for (var i = 0; i < items.Count && items[i].Start <= position && IsAlive; i++)
        {
            if (items[i].End > before)
                items[i].Show(position);
        }
    }

    private void PlayBackwards(float before, float position)
    {
        for (var i = items.Count - 1; i >= 0 && IsAlive; i--)
        {
            if (items[i].Start < before && items[i].End >= position)
                items[i].Show(position);
        }
    }

    private readonly record struct Item(float Start, float End, Tween? Tween, Action? Call)
    {
        public void Show(float position)
        {
            Tween?.Seek(position >= End ? Tween.TotalDuration : Math.Max(position - Start, 0));
            Call?.Invoke();
        }
    }
}
