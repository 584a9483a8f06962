namespace Ironvale.Foundation;

/// <summary>Activates objects that a scene's author has hidden while editing. No scene of the game needs it at present.</summary>
public sealed class AutoActiveSelf : Component
{
    public List<SceneObject> m_ObjectsToActive { get; set; } = [];

    protected override void OnCreated()
    {
        foreach (var what in m_ObjectsToActive)
            what.Active = true;
    }
}
