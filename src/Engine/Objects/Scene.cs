namespace Ironvale.Engine.Objects;

/// <summary>A scene of the game, built by code from templates.</summary>
public abstract class Scene
{
    public virtual string Name => GetType().Name;

    /// <summary>
    /// Creates the scene's objects over several frames. Each yielded value ends the work of one frame and is the progress
    /// from 0 to 1. The objects become active after the last one has been created.
    /// </summary>
    protected internal abstract IEnumerable<float> Build();
}
