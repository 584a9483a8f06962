namespace Ironvale.Foundation;

/// <summary>Activates what a scene keeps hidden until it runs.</summary>
public sealed class AutoActiveSelf : Component
{
    public List<SceneObject> m_ObjectsToActive { get; set; } = [];

    protected override void OnCreated()
    {
        foreach (var what in m_ObjectsToActive)
            what.Active = true;
    }
}
