namespace Scriptables;

/// <summary>A stretch of road with the points that lead over it.</summary>
public sealed class RoadSetSO
{
    private readonly List<Vector3> checkpoints = [];

    public int SetID { get; init; }

    public float Length { get; private set; }

    public IReadOnlyList<Vector3> Checkpoints => checkpoints;

    public void AddCheckpoint(float x, float y, float z) => checkpoints.Add(new Vector3(x, y, z));

    public void SetLength(float length) => Length = length;

    public void Clear()
    {
        checkpoints.Clear();
        Length = 0;
    }
}

/// <summary>What designers may set for a scene: nothing yet.</summary>
public sealed record SceneSettingsSO;
