using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>The look of a helicopter or a drone.</summary>
public sealed class HeliRender : BaseRender
{
    /// <summary>Turns about its own left.</summary>
    public SceneObject? m_Rotor_tail { get; set; }

    /// <summary>They turn about their own upright axes.</summary>
    public List<SceneObject> m_UpperPropellers { get; set; } = [];

    /// <summary>The machine gun's muzzle.</summary>
    public SceneObject? m_FireTransform { get; set; }

    /// <summary>Where missiles hang.</summary>
    public List<SceneObject> m_MisselesTransform { get; set; } = [];

    public BlobShadow? m_ShadowRotor { get; set; }

    public BlobShadow? m_ShadowMain { get; set; }

    public SceneObject? m_LeaderFlag { get; set; }

    public SceneObject? rotor_tail => m_Rotor_tail;

    public List<SceneObject> upperPropellers => m_UpperPropellers;

    public SceneObject? fireTransform => m_FireTransform;

    public List<SceneObject> misselesTransform => m_MisselesTransform;

    public SceneObject? leaderFlag => m_LeaderFlag;

    public override SceneObject? FliesOff => m_UpperPropellers.FirstOrDefault();

    protected override void OnFirstFrame()
    {
        if (PerformaceManager.Instance is not { } manager)
            return;
        m_ShadowRotor?.Enabled = !manager.disabledShadow;
        m_ShadowMain?.Enabled = !manager.disabledShadow;
    }
}
