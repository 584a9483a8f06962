namespace Ironvale.MasterServer.Core.Utilities;

/// <summary>
/// Activates the listed objects when it is created. It serves for objects that are inactive while a scene is edited.
/// A fixed name that nothing uses.
/// </summary>
public sealed class SvAutoEnabler : Component
{
    public List<SceneObject> Objects { get; } = [];

    protected override void OnCreated()
    {
        foreach (var listed in Objects.Where(listed => listed.IsAlive()))
            listed.Active = true;
    }
}
