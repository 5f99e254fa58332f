using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Content;
using Engine.Motion;

namespace UI.Screens.Rewards.TripleItAb;

public sealed record MultiplierBarSettings : IJsonOnDeserialized
{
    private static readonly IReadOnlyList<double> UsualSegments = [2, 2.5, 3, 2.5, 2];

    /// <summary>From the press to the advert, so that the player sees what was hit.</summary>
    public float MultiplierAdOpenDelay { get; init; } = 0.5f;

    /// <summary>Of the pointer's way from one end to the other.</summary>
    [From(0.05)]
    public float SweepDuration { get; init; } = 1.2f;

    public Ease SweepEase { get; init; } = Ease.InOutQuad;

    /// <summary>The multipliers from left to right, in fields of the same width. An empty list stands for the usual ones.</summary>
    public IReadOnlyList<double> Segments { get; init => field = value is [] ? UsualSegments : value; } = UsualSegments;

    /// <summary>Nobody should watch an advert for nothing.</summary>
    void IJsonOnDeserialized.OnDeserialized()
    {
        if (Segments.Any(static factor => factor <= 1))
            throw new JsonException("Each of the 'segments' must be more than 1.");
    }
}
