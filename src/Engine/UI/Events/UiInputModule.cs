using Ironvale.Engine.Input;

namespace Ironvale.Engine.UI;

/// <summary>One way in which the player reaches the interface. Each can be switched off by itself.</summary>
public abstract class UiInputModule
{
    public bool Enabled { get; set; } = true;

    /// <summary>What it was last used with; null for mouse and keyboard.</summary>
    public InputDevice? Device { get; protected set; }

    internal abstract void Update();

    /// <summary>Tells an object, then those above it. Returns the one that took it, or null.</summary>
    internal static SceneObject? Tell(SceneObject? target, UiEvent happened)
    {
        happened.Target = target;
        for (var o = target; o.IsAlive(); o = o.Parent)
        {
            TellOnly(o, happened);
            if (happened.IsTaken)
                return o;
        }
        return null;
    }

    /// <summary>Tells the listeners of this object alone.</summary>
    internal static void TellOnly(SceneObject o, UiEvent happened)
    {
        happened.Target ??= o;
        // A listener may add, remove or destroy components.
        for (var i = 0; i < o.Components.Count; i++)
        {
            if (o.Components[i] is { IsRunning: true } and IUiListener listener)
                Guard.Call((listener, happened), static told => told.listener.Hear(told.happened));
        }
    }
}
