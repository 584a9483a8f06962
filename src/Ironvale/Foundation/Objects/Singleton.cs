using System.Diagnostics.CodeAnalysis;

namespace Ironvale.Foundation;

/// <summary>
/// A component that exists once. Scenes place it, nothing creates it on demand. The first one registers itself;
/// a later one is destroyed together with its object.
/// </summary>
/// <typeparam name="T">The class itself.</typeparam>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    private static T? s_instance;

    /// <summary>Null until one exists, and after its end.</summary>
    public static T? Instance { get => s_instance; protected set => s_instance = value; }

    [MemberNotNullWhen(true, nameof(Instance))]
    public static bool InstanceExists => s_instance.IsAlive();

    /// <summary>False in a duplicate, whose own created hook has nothing left to do.</summary>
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
