using System.Diagnostics.CodeAnalysis;

namespace Ironvale.Foundation;

/// <summary>
/// A component that exists at most once. A scene places it; nothing creates it on demand. The first one registers itself, and a
/// second one is destroyed together with its object.
/// </summary>
/// <typeparam name="T">The deriving class itself.</typeparam>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    private static T? s_instance;

    /// <summary>The registered component, or null before it is created and after it is destroyed.</summary>
    public static T? Instance { get => s_instance; protected set => s_instance = value; }

    [MemberNotNullWhen(true, nameof(Instance))]
    public static bool InstanceExists => s_instance.IsAlive();

    /// <summary>
    /// False in a second component, which is being destroyed. A deriving class's OnCreated must then do nothing.
    /// </summary>
    protected bool IsRegistered => s_instance == this;

    protected override void OnCreated()
    {
        if (InstanceExists)
        {
            Log.Warning($"<color=lightblue>Trying to create a second instance of {typeof(T).FullName}</color>");
            Object.Destroy();
            return;
        }
        s_instance = (T)this;
    }

    protected override void OnDestroyed()
    {
        if (IsRegistered)
            s_instance = null;
    }
}
