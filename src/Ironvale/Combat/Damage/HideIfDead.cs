using Ironvale.Engine.Graphics;
using Ironvale.Net;

namespace Ironvale.Combat.Damage;

/// <summary>
/// Removes a dead unit from the match as soon as it leaves the screen of the device that controls it. The component must be on
/// the same object as one of the unit's renderers.
/// </summary>
public sealed class HideIfDead : Component, IUnseen
{
    // Seconds after a unit's death at which it is removed if it isn't on the screen. On a server without a window this applies to
    // all units.
    private const float k_TimeUnseen = 10;

    private IHealth? m_Healt;

    /// <summary>A networked component of the unit.</summary>
    public KvoNetworkBehaviour m_GameObjectRef { get; set; } = null!;

    void IUnseen.OnUnseen() => Hide();

    protected override void OnCreated()
    {
        m_Healt = m_GameObjectRef.Object.Get<IHealth>();
        m_Healt?.onDeath += (_, _) => StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_TimeUnseen), HideIfUnseen));
    }

    private void HideIfUnseen()
    {
        if (Object.Get<MeshRenderer>() is not { IsSeen: true })
            Hide();
    }

    private void Hide()
    {
        if (m_GameObjectRef.HasAuthority && m_Healt?.IsDeath() == true && m_GameObjectRef.Object.Active)
            Util.RemoveNetworkInstance(m_GameObjectRef.Object, pDestroy: false);
    }
}
