namespace Ironvale.Combat.Rendering;

/// <summary>The look of a machine gun on its stand.</summary>
public sealed class mg_standRender : TurretBaseRender
{
    /// <summary>Carries its laser sight.</summary>
    public SceneObject? m_Laser { get; set; }

    public SceneObject? laser => m_Laser;
}
