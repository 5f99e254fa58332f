using Engine.Content;
using Engine.Graphics;

namespace SpinnerChest.Idle;

/// <summary>The coins that lie in the open chest, and the few that fly out of it and come to rest on the podium.</summary>
internal sealed class ChestTreasure
{
    private const int Heaped = 30;

    /// <summary>The heaped coins lean towards the viewer, who would otherwise see little but their edges.</summary>
    private const float HeapLean = -38;

    private const float CoinScale = 0.46f;
    private const float Apex = 1.1f;

    /// <summary>Where they land, seen from the camera, how they lie, and how long they fly.</summary>
    private static readonly (Vector3 Place, float Yaw, float Seconds)[] Landings =
    [
        (new(-0.86f, 0.02f, -0.3f), 10, 0.5f), (new(-0.66f, 0.05f, -0.46f), 80, 0.6f), (new(0.42f, 0.02f, -0.72f), 30, 0.55f),
        (new(0.62f, 0.055f, -0.6f), 140, 0.66f), (new(0.95f, 0.02f, -0.12f), 60, 0.58f),
    ];

    private readonly SceneObject heap;
    private readonly SceneObject loose;
    private readonly Transform[] coins;

    public ChestTreasure(Transform chest)
    {
        var coin = chest.Object.World.Get<ContentStore>().Load<Model>(ChestStage.Coin);
        heap = new SceneObject("Coins", chest, active: false);
        for (var i = 0; i < Heaped; i++)
            Pile(i, AddCoin(coin, "LOD2", heap.Transform));

        loose = new SceneObject("Loose coins", chest.Parent!, active: false);
        coins = [.. Landings.Select(_ => AddCoin(coin, "LOD1", loose.Transform))];
    }

    /// <param name="isSeen">The lid is up a little. Shut, it holds the heap.</param>
    /// <param name="seconds">Since the chest has burst open.</param>
    public void Show(bool isSeen, float seconds)
    {
        heap.IsActiveSelf = isSeen;
        loose.IsActiveSelf = seconds > 0;
        if (seconds <= 0)
            return;

        for (var i = 0; i < coins.Length; i++)
        {
            var (place, yaw, duration) = Landings[i];
            var way = MathF.Min(seconds / duration, 1);
            var start = new Vector3(0, 0.7f, 0);
            // One small hop after the fall.
            var hop = Numbers.Clamp01((seconds - duration) / 0.16f);
            var height = (4 * Apex * way * (1 - way)) + (0.32f * hop * (1 - hop));
            var tumble = ((1 - way) * 720) + (50 * hop * (1 - hop));
            coins[i].SetLocalPose(Vector3.Lerp(start, place, way) + new Vector3(0, height, 0), Rotations.FromEuler(90 + tumble, yaw, 0));
        }
    }

    /// <summary>In a spiral from the middle out, each leaning against those before it.</summary>
    private static void Pile(int number, Transform coin)
    {
        var away = MathF.Sqrt((number + 0.5f) / Heaped);
        var angle = number * 137.5f;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        coin.SetLocalPose(
            new Vector3(0.44f * away * cos, 0.56f + (0.24f * (1 - (away * away))), 0.24f * away * sin),
            Rotations.FromEuler(HeapLean, 0, 0) * Rotations.FromEuler(0, -angle, 0) * Rotations.FromEuler(0, 0, -14 - (22 * away)) *
            Rotations.FromEuler(90 + (number * 37 % 17), number * 71, 0));
    }

    /// <summary>Around its middle, so that it tumbles and lies well.</summary>
    private static Transform AddCoin(Model coin, string level, Transform parent)
    {
        var pivot = new SceneObject("Coin", parent).Transform;
        pivot.LocalScale = new Vector3(CoinScale);
        var shape = coin.Find(level)!.Instantiate(pivot);
        shape.Transform.LocalPosition = -shape.Require<MeshRenderer>().Mesh!.Bounds.Center;
        return pivot;
    }
}
