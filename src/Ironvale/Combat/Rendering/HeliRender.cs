using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>The model of a helicopter or drone.</summary>
public sealed class HeliRender : BaseRender
{
    /// <summary>The tail rotor, which turns about its x axis.</summary>
    public SceneObject? m_Rotor_tail { get; set; }

    /// <summary>The upper rotors, which turn about their y axes.</summary>
    public List<SceneObject> m_UpperPropellers { get; set; } = [];

    /// <summary>The muzzle of the machine gun.</summary>
    public SceneObject? m_FireTransform { get; set; }

    /// <summary>The places from which the missiles are fired.</summary>
    public List<SceneObject> m_MisselesTransform { get; set; } = [];

    public BlobShadow? m_ShadowRotor { get; set; }

    public BlobShadow? m_ShadowMain { get; set; }

    /// <summary>A flag that shows the owner's colour; null for none.</summary>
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
