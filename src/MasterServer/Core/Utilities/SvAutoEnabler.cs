namespace Ironvale.MasterServer.Core.Utilities;

/// <summary>Switches objects on that were left off while somebody worked on the scene.</summary>
public sealed class SvAutoEnabler : Component
{
    public List<SceneObject> Objects { get; } = [];

    protected override void OnCreated()
    {
        foreach (var listed in Objects.Where(listed => listed.IsAlive()))
            listed.Active = true;
    }
}
