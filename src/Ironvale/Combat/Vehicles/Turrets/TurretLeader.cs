using Ironvale.Combat.Items;
using Ironvale.Match;
using Ironvale.UI.Hud;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// The base class of turrets, which players and maps place. A turret with an owner destroys itself after some time; a bar above
/// it shows the remaining time.
/// </summary>
public abstract class TurretLeader : TurretRenderBase, IOrderReplace
{
    private UIBarCanvas? m_UIBarCanvas;

    /// <summary>Seconds until the turret destroys itself after it got an owner; 0 for never.</summary>
    public float m_TimeToSelfDestroy { get; set; } = 120;

    /// <summary>The remaining seconds, or -1 without an owner.</summary>
    public virtual float orderRemove => m_UIBarCanvas is null || owner is null ? -1 : m_TimeToSelfDestroy * m_UIBarCanvas.value;

    public override void SetLeader(SceneObject? leader)
    {
        base.SetLeader(leader);
        if (m_TimeToSelfDestroy > 0)
            m_health?.StartSelfDestory(m_TimeToSelfDestroy);
        ArtefactLibrary.CheckCountInstance(leader);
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
        // The turret may have stood for a while already: a client can join late, and this method is called again for each new
        // model of the turret.
        bar.CountDownBar(m_TimeToSelfDestroy, Net.Age);
    }

    protected override void DestroyMaterialColor() => m_UIBarCanvas?.Hide();
}
