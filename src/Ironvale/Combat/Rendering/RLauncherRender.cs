namespace Ironvale.Combat.Rendering;

/// <summary>The model of a rocket launcher.</summary>
public sealed class RLauncherRender : TurretBaseRender
{
    /// <summary>The places of the missiles. The missile in the last place is fired first.</summary>
    public SceneObject[] m_MisselesTransform { get; set; } = [];

    protected override SceneObject? Muzzle => m_MisselesTransform.LastOrDefault();
}
