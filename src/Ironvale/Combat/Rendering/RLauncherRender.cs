namespace Ironvale.Combat.Rendering;

/// <summary>The look of a rocket launcher.</summary>
public sealed class RLauncherRender : TurretBaseRender
{
    /// <summary>Where its missiles sit. The last one flies first.</summary>
    public SceneObject[] m_MisselesTransform { get; set; } = [];

    protected override SceneObject? Muzzle => m_MisselesTransform.LastOrDefault();
}
