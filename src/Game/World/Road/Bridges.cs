using Game.World.LandShape;
using Kestrun.LevelDesign;

namespace Game.World.Road;

/// <summary>Makes room below a course's bridges: the land sinks there, and nothing grows.</summary>
internal sealed class Bridges(BridgePath[] paths, CourseLine road, Chasms chasms)
{
    private const float Headroom = 0.35f;

    /// <summary>Beside the deck, over which the land comes back to its height.</summary>
    private const float Bank = 2.5f;

    /// <summary>Metres below its planks at which one still rides on a bridge.</summary>
    private const float Planks = 0.3f;

    /// <summary>Planks over a chasm lie on the land before it, so low that nobody feels where they begin.</summary>
    private const float PlankHeight = 0.03f;

    private readonly BridgeDeck[] decks = Array.ConvertAll(paths, path => new BridgeDeck(path, road, chasms));

    public BridgeDeck DeckOf(BridgePath path) => decks[Array.IndexOf(paths, path)];

    /// <param name="fromEdge">Of the road, which stays as it is.</param>
    public float Dig(float height, float x, float z, float fromEdge)
    {
        foreach (var deck in decks)
        {
            if (fromEdge <= 0.1f || From(deck, x, z) is not (< Bank and var away))
                continue;

            var below = deck.MendsRoad ? deck.At(z).Y - PlankHeight : MathF.Min(height, deck.At(z).Y - Headroom);
            height = float.Lerp(below, height, Numbers.SmoothStep(0.7f, Bank, away));
        }

        return height;
    }

    /// <summary>How far a place lies from the nearest deck; negative below one, and infinite where there is none.</summary>
    public float FromDeck(float x, float z)
    {
        var nearest = float.PositiveInfinity;
        foreach (var deck in decks)
            nearest = MathF.Min(nearest, From(deck, x, z));

        return nearest;
    }

    /// <summary>The height of the planks at a place; below everything where there are none.</summary>
    public float DeckAt(float x, float z)
    {
        // Asked in steps of a run: a lambda would be garbage.
        foreach (var deck in decks)
        {
            if (From(deck, x, z) <= 0)
                return deck.At(z).Y;
        }

        return float.NegativeInfinity;
    }

    /// <summary>Whether there are planks below a place.</summary>
    public bool Carry(Vector3 place) => DeckAt(place.X, place.Z) is var deck && float.IsFinite(deck) && place.Y > deck - Planks;

    /// <summary>The x of the nearest planks over a chasm that begins within so many metres; null where there are none.</summary>
    public float? PlanksNear(Vector3 place, float metresAhead)
    {
        float? nearest = null;
        foreach (var deck in decks)
        {
            if (!deck.MendsRoad || place.Z < deck.FromZ - metresAhead || place.Z > deck.ToZ)
                continue;

            var x = deck.At(Math.Clamp(place.Z, deck.FromZ, deck.ToZ)).Middle.X;
            if (nearest is null || MathF.Abs(x - place.X) < MathF.Abs(nearest.Value - place.X))
                nearest = x;
        }

        return nearest;
    }

    private static float From(BridgeDeck deck, float x, float z)
    {
        var row = deck.At(Math.Clamp(z, deck.FromZ, deck.ToZ));
        return MathF.Max(MathF.Max(row.Left - x, x - row.Right), MathF.Abs(z - row.Z));
    }
}
