using Ironvale.Combat.Items;
using Ironvale.Match;
using Ironvale.UI.Hud;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// Base of the turrets that players place. They destroy themselves after a while, which a bar above them shows.
/// </summary>
public abstract class TurretLeader : TurretRenderBase, IOrderReplace
{
    private UIBarCanvas? m_UIBarCanvas;

    /// <summary>Seconds that it stands once it has an owner; 0 for ever.</summary>
    public float m_TimeToSelfDestroy { get; set; } = 120;

    /// <summary>The seconds left, or -1 while it has no owner.</summary>
    public virtual float orderRemove => m_UIBarCanvas is null || owner is null ? -1 : m_TimeToSelfDestroy * m_UIBarCanvas.value;

    public override void SetLeader(SceneObject? leader)
    {
        base.SetLeader(leader);
        if (m_TimeToSelfDestroy > 0)
            m_health?.StartSelfDestory(m_TimeToSelfDestroy);
        ArtefactLibrary.CheckCountInstance(leader);
    }

    public override void resetInstance()
    {
        base.resetInstance();
        // Nothing that it was told may be left for its next use.
        behaviorTree?.Instance?.Restore();
        // Its next use may be without an owner.
        m_UIBarCanvas?.Hide();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        GameManager.s_EntityGame.Add(Object);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        GameManager.s_EntityGame.Remove(Object);
    }

    protected override void SetColorLeader(Color pColor)
    {
        base.SetColorLeader(pColor);
        PaintFlag(pColor);
        if (Object.Get<UIBarCanvas>() is not { } bar)
            return;
        m_UIBarCanvas = bar;
        bar.zeroColor = bar.fullColor = pColor;
        bar.Initialize();
        bar.value = 1;
        // Whoever joins late, or shows another model, sees the time that is left.
        bar.CountDownBar(m_TimeToSelfDestroy, Net.Age);
    }

    protected override void DestroyMaterialColor() => m_UIBarCanvas?.Hide();
}
