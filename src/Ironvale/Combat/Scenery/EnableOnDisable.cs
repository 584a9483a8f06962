namespace Ironvale.Combat.Scenery;

/// <summary>Activates other objects when it is disabled itself.</summary>
public sealed class EnableOnDisable : Component
{
    public SceneObject[] m_ObjectoToEnable { get; set; } = [];

    protected override void OnDisabled()
    {
        foreach (var thing in m_ObjectoToEnable)
            thing.Active = true;
    }
}
