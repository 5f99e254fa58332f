using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>
/// Named values for shaders. Materials hold such a set, renderers may override some of it, and the scene has one
/// for everybody. The nearest wins: renderer, material, scene.
/// </summary>
public sealed class ShaderValues
{
    private readonly List<ShaderValue> values = [];

    /// <summary>Grows with every change.</summary>
    public int Version { get; private set; }

    public bool IsEmpty => values.Count == 0;

    public void Set(ShaderProperty property, float value) => Store(property, new Vector4(value, 0, 0, 0), null);

    public void Set(ShaderProperty property, Vector2 value) => Store(property, new Vector4(value, 0, 0), null);

    public void Set(ShaderProperty property, Vector3 value) => Store(property, new Vector4(value, 0), null);

    public void Set(ShaderProperty property, Vector4 value) => Store(property, value, null);

    /// <summary>Shaders get the colour as linear light.</summary>
    public void Set(ShaderProperty property, Color value) => Store(property, value.ToLinear(), null);

    public void Set(ShaderProperty property, Texture? value) => Store(property, default, value);

    public void Set(ShaderProperty property, ShaderBuffer? value) => Store(property, default, value);

    public void Set(ShaderProperty property, in Matrix4x4 value)
    {
        var rows = IndexOf(property) is >= 0 and var index && values[index].Reference is Vector4[] { Length: 4 } kept ? kept : new Vector4[4];
        MemoryMarshal.Cast<Vector4, Matrix4x4>(rows.AsSpan())[0] = value;
        Store(property, default, rows);
    }

    /// <summary>The array is copied, so the caller may go on using its own.</summary>
    public void Set(ShaderProperty property, ReadOnlySpan<Vector4> value)
    {
        var kept = IndexOf(property) is >= 0 and var index ? values[index].Reference as Vector4[] : null;
        if (kept?.Length != value.Length)
            kept = new Vector4[value.Length];

        value.CopyTo(kept);
        Store(property, default, kept);
    }

    public float GetFloat(ShaderProperty property, float otherwise = 0) => Find(property)?.Vector.X ?? otherwise;

    public Vector4 GetVector(ShaderProperty property) => Find(property)?.Vector ?? default;

    /// <summary>Empty if there is no such array.</summary>
    public ReadOnlySpan<Vector4> GetVectors(ShaderProperty property) => Find(property)?.Reference as Vector4[];

    public Color GetColor(ShaderProperty property) => Find(property) is { } value ? Color.FromLinear(value.Vector) : Color.White;

    public Texture? GetTexture(ShaderProperty property) => Find(property)?.Reference as Texture;

    public void Remove(ShaderProperty property)
    {
        if (IndexOf(property) is not (>= 0 and var index))
            return;

        values.RemoveAt(index);
        Version++;
    }

    public void CopyFrom(ShaderValues other)
    {
        values.Clear();
        foreach (var value in other.values)
            values.Add(value with { Reference = value.Reference is Vector4[] array ? array.Clone() : value.Reference });

        Version++;
    }

    internal ShaderValue? Find(int propertyId) => IndexOf(propertyId) is >= 0 and var index ? values[index] : null;

    private ShaderValue? Find(ShaderProperty property) => Find(property.Id);

    private int IndexOf(ShaderProperty property) => IndexOf(property.Id);

    private int IndexOf(int propertyId)
    {
        var all = CollectionsMarshal.AsSpan(values);
        for (var i = 0; i < all.Length; i++)
        {
            if (all[i].Id == propertyId)
                return i;
        }

        return -1;
    }

    private void Store(ShaderProperty property, Vector4 vector, object? reference)
    {
        var value = new ShaderValue(property.Id, vector, reference);
        if (IndexOf(property) is >= 0 and var index)
            values[index] = value;
        else
            values.Add(value);

        Version++;
    }
}

/// <summary>One value: up to four numbers, or a reference to a texture, a buffer or an array of <see cref="Vector4"/>.</summary>
internal readonly record struct ShaderValue(int Id, Vector4 Vector, object? Reference);
