using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>The model of a jet.</summary>
public sealed class JetRender : BaseRender
{
    /// <summary>The places from which small missiles are fired.</summary>
    public List<SceneObject> m_MisselesTransform { get; set; } = [];

    /// <summary>The places from which bombs are dropped.</summary>
    public List<SceneObject> m_BigMisselesTransform { get; set; } = [];

    public BlobShadow? m_ShadowMain { get; set; }

    public SceneObject? m_turbine1 { get; set; }

    public SceneObject? m_turbine2 { get; set; }

    public SceneObject? m_FrontWheel { get; set; }

    public SceneObject? m_LeftWheel { get; set; }

    public SceneObject? m_rightWheel { get; set; }

    protected override void OnFirstFrame()
    {
        if (PerformaceManager.Instance is { } manager)
            m_ShadowMain?.Enabled = !manager.disabledShadow;
    }
}
