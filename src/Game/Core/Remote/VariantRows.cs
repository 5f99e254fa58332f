namespace RemoteConfig;

/// <summary>What players of one variant get. An A/B test has a catalogue of such rows.</summary>
public interface IVariantRow
{
    string Variant { get; }
}

public static class VariantRows
{
    /// <summary>The row of a variant, or else that of the standard one, if there is any.</summary>
    public static T? FindVariantOrDefault<T>(this IReadOnlyList<T> rows, string variant, string standard) where T : class, IVariantRow =>
        rows.FindVariant(variant) ?? rows.FindVariant(standard);

    /// <summary>Slots count from 1. Behind the last entry they begin again with the first.</summary>
    public static T? AtSlot<T>(this IReadOnlyList<T> entries, int slot) where T : class =>
        slot > 0 && entries.Count > 0 ? entries[(slot - 1) % entries.Count] : null;

    /// <summary>Steering asks in every physics step, so this leaves no garbage.</summary>
    public static T? FindVariant<T>(this IReadOnlyList<T> rows, string variant) where T : class, IVariantRow
    {
        for (var i = 0; i < rows.Count; i++)
        {
            if (rows[i].Variant == variant)
                return rows[i];
        }

        return null;
    }
}
