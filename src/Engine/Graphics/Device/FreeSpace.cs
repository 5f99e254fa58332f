namespace Engine.Graphics;

/// <summary>Gives out stretches of a long row of places, and takes them back.</summary>
internal sealed class FreeSpace
{
    // In their order, and never two side by side.
    private readonly List<(int Start, int End)> gaps = [];

    public int Size { get; private set; }

    /// <returns>Where the stretch begins, or null when no gap is long enough.</returns>
    public int? Take(int length)
    {
        for (var i = 0; i < gaps.Count; i++)
        {
            var (start, end) = gaps[i];
            if (end - start < length)
                continue;

            if (end - start == length)
                gaps.RemoveAt(i);
            else
                gaps[i] = (start + length, end);

            return start;
        }

        return null;
    }

    public void GiveBack(int start, int length)
    {
        var end = start + length;
        var at = 0;
        while (at < gaps.Count && gaps[at].Start < start)
            at++;

        if (at < gaps.Count && gaps[at].Start == end)
        {
            end = gaps[at].End;
            gaps.RemoveAt(at);
        }

        if (at > 0 && gaps[at - 1].End == start)
            gaps[at - 1] = (gaps[at - 1].Start, end);
        else
            gaps.Insert(at, (start, end));
    }

    public void Grow(int size)
    {
        GiveBack(Size, size - Size);
        Size = size;
    }
}
