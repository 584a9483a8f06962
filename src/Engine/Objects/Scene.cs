namespace Ironvale.Engine.Objects;

/// <summary>A place of the game, built by code from templates.</summary>
public abstract class Scene
{
    public virtual string Name => GetType().Name;

    /// <summary>
    /// Places the scene's objects. Each yielded value ends a frame's share of the work and tells how much
    /// of it is done, from 0 to 1. Nothing becomes active before the last object stands.
    /// </summary>
    protected internal abstract IEnumerable<float> Build();
}
