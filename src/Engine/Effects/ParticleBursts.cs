namespace Engine.Effects;

public static class ParticleBursts
{
    /// <summary>Adds particles that come only when somebody calls for them, on an object of their own.</summary>
    public static ParticleSystem AddBurst(this Transform parent, string name, ParticleSystem system)
    {
        system.IsEmitting = false;
        return new SceneObject(name, parent).Add(system);
    }
}
