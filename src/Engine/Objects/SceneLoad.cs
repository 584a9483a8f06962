namespace Ironvale.Engine.Objects;

/// <summary>The progress of one scene's loading.</summary>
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

    /// <summary>From 0 to 1; 1 when the new scene is active.</summary>
    public float Progress { get; private set; }

    public bool IsDone { get; private set; }

    /// <summary>The scene is unknown, its code threw, or another load took its place.</summary>
    public bool HasFailed { get; private set; }

    internal SceneSpace? Space { get; private set; }

    internal static SceneLoad Failure(string name) => new(name, null) { HasFailed = true };

    /// <summary>Builds one frame's share. True when there is nothing left to build.</summary>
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
