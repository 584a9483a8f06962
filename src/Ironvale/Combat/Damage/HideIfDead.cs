using Ironvale.Engine.Graphics;
using Ironvale.Net;

namespace Ironvale.Combat.Damage;

/// <summary>Gives the dead back to their pool once nobody looks at them. Sits beside a renderer of theirs.</summary>
public sealed class HideIfDead : Component, IUnseen
{
    // For those who die out of sight, and so never leave it. Without a window nobody is ever seen.
    private const float k_TimeUnseen = 10;

    private IHealth? m_Healt;

    /// <summary>Any networked component of the one who may die.</summary>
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
