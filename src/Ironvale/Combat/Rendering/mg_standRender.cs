namespace Ironvale.Combat.Rendering;

/// <summary>The model of a machine gun on a stand.</summary>
public sealed class mg_standRender : TurretBaseRender
{
    /// <summary>The object with the laser sight.</summary>
    public SceneObject? m_Laser { get; set; }

    public SceneObject? laser => m_Laser;
}
