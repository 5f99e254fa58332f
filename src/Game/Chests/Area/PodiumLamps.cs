/*
 * Each frame moves one shared phase on and colours both lamp rows from it, faster while the
 * chest's controller says it is lit.
 */
using Engine.Graphics;

namespace SpinnerChest.Idle;

/// <summary>Two rows of lamps take turns, in a hurry once the chest is open.</summary>
internal sealed class PodiumLamps(SpinnerIdleFreeChestVisualController chest) : Component, IFrameUpdate
{
    private const float RoundsPerSecond = 0.7f;
    private const float HastyRoundsPerSecond = 2.4f;

    private MeshRenderer[][] rows = [];
    private float turn;

    public void FrameUpdate()
    {
        // Only the step changes with the pace, so the lamps don't jump when the chest bursts open.
        turn = Numbers.Repeat(turn + (World.Clock.Delta * (chest.IsLit ? HastyRoundsPerSecond : RoundsPerSecond)), 1);
        for (var i = 0; i < rows.Length; i++)
        {
            // The rows are half a round apart. At turn 0 row 0 gets 0.5 (full) and row 1 gets 0
            // (dim); at 0.25 both get 0.25, half lit.
            var away = MathF.Abs(Numbers.Repeat(turn + (i * 0.5f), 1) - 0.5f);
            var light = Numbers.SmoothStep(0.18f, 0.32f, away);
            foreach (var lamp in rows[i])
            {
                lamp.Overrides.Set("_BaseColor", Color.Lerp(new Color(0.62f, 0.6f, 0.62f), Color.White, light));
                lamp.Overrides.Set("_OwnLight", Numbers.Lerp(0.15f, 0.8f, light));
            }
        }
    }

    protected override void OnCreated() =>
        rows = [.. Enumerable.Range(0, 2)
            .Select(row => Transform.Find($"Lamps{row}")!.Object.GetAllInChildren<MeshRenderer>(includeInactive: true).ToArray())];
}
