namespace Engine.Effects;

/// <param name="StartsAnew">Not joined to the point before.</param>
internal readonly record struct TrailPoint(Vector3 Position, Vector3 Up, Color Color, float Age, bool StartsAnew);

/// <summary>The way of a trail from its oldest point to the object, which the last point follows.</summary>
internal sealed class TrailPoints
{
    private TrailPoint[] points = new TrailPoint[16];
    private int first;
    private bool isLeading;

    public int Count { get; private set; }

    /// <summary>Around all points; it shrinks only when the trail is gone.</summary>
    public Bounds Bounds { get; private set; } = Bounds.Empty;

    public ref TrailPoint this[int index] => ref points[(first + index) % points.Length];

    public void Clear()
    {
        (Count, isLeading) = (0, false);
        Bounds = Bounds.Empty;
    }

    public void Age(float delta, float lifetime)
    {
        for (var i = 0; i < Count; i++)
            this[i] = this[i] with { Age = this[i].Age + delta };

        while (Count > 0 && this[0].Age > lifetime)
        {
            first = (first + 1) % points.Length;
            Count--;
        }

        if (Count == 0)
            Clear();
    }

    /// <summary>Draws the trail on to a place: moves its last point there, and leaves a new one behind when that got far.</summary>
    public void Lead(Vector3 position, Vector3 up, Color color, float spacing)
    {
        var head = new TrailPoint(position, up, color, 0, StartsAnew: !isLeading || Count == 0);
        if (head.StartsAnew || Count < 2 || this[Count - 1].StartsAnew || Vector3.Distance(this[Count - 2].Position, position) >= spacing)
            Add(head);
        else
            this[Count - 1] = head;

        isLeading = true;
        Bounds = Bounds.Include(position);
    }

    public void Leave() => isLeading = false;

    public Vector3 DirectionAt(int index)
    {
        var from = index > 0 && !this[index].StartsAnew ? index - 1 : index;
        var to = index < Count - 1 && !this[index + 1].StartsAnew ? index + 1 : index;
        return this[to].Position - this[from].Position;
    }

    /// <summary>Points from here to the nearest end of its piece, or the limit. What leads on to the object has no end there.</summary>
    public int StepsToEnd(int index, int limit)
    {
        for (var steps = 0; steps < limit; steps++)
        {
            var (before, after) = (index - steps, index + steps + 1);
            if ((before >= 0 && this[before].StartsAnew) || (after < Count ? this[after].StartsAnew : !isLeading))
                return steps;
        }

        return limit;
    }

    private void Add(TrailPoint point)
    {
        if (Count == points.Length)
            Grow();

        this[Count++] = point;
    }

    private void Grow()
    {
        var larger = new TrailPoint[points.Length * 2];
        for (var i = 0; i < Count; i++)
            larger[i] = this[i];

        (points, first) = (larger, 0);
    }
}
