namespace Ironvale.Engine.Objects;

/// <summary>The loading of a scene and its progress.</summary>
public sealed class SceneLoad
{
    private readonly IEnumerator<float>? steps;

    internal SceneLoad(string name, Scene? scene)
    {
        Name = name;
        steps = scene?.Build().GetEnumerator();
        Space = scene is null ? null : new SceneSpace(name, false);
    }

    public string Name { get; }

    /// <summary>The progress from 0 to 1. It becomes 1 when the objects of the new scene have been activated.</summary>
    public float Progress { get; private set; }

    public bool IsDone { get; private set; }

    /// <summary>
    /// Whether loading failed, because the scene is unknown, its code threw an exception, or another scene was loaded
    /// instead.
    /// </summary>
    public bool HasFailed { get; private set; }

    internal SceneSpace? Space { get; private set; }

    internal static SceneLoad Failure(string name) => new(name, null) { HasFailed = true };

    /// <summary>Does the work of one frame. Returns true when there is nothing left to do.</summary>
    internal bool Continue()
    {
        var active = SceneSpace.Current;
        SceneSpace.Current = Space!;
        try
        {
            if (!steps!.MoveNext())
                return true;
            Progress = Math.Clamp(steps.Current, 0, 0.99f);
            return false;
        }
        catch (Exception e)
        {
            Log.Exception(e, $"scene {Name}");
            SceneSpace.Current = active;
            Abandon();
            return true;
        }
        finally
        {
            SceneSpace.Current = active;
        }
    }

    internal void Abandon()
    {
        HasFailed = true;
        Space?.Close();
        Space = null;
    }

    internal void Finish()
    {
        Progress = 1;
        IsDone = true;
    }
}
