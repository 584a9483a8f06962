namespace Ironvale.Combat.Rendering;

/// <summary>The look of something that carries a gun.</summary>
public class TurretBaseRender : BaseRender
{
    /// <summary>The muzzle, looking where it shoots, for a gun with only one.</summary>
    public SceneObject? m_FireTransform { get; set; }

    /// <summary>The muzzles or missile mounts, in the order in which they shoot.</summary>
    public List<SceneObject> m_FiresTransform { get; set; } = [];

    /// <summary>The part that turns to aim, if any.</summary>
    public SceneObject? m_Turrent { get; set; }

    public SceneObject? fireTransform => m_FireTransform;

    public override void SetDefaults()
    {
        base.SetDefaults();
        m_Turrent?.LocalRotation = Quaternion.Identity;
    }
}
