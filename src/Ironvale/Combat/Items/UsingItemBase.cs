#pragma warning disable CS0067
using Ironvale.Combat.Rendering;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Combat.Items;

/// <summary>
/// Something that can be used exactly once. Whoever has authority over the user tries it; the server decides.
/// </summary>
public abstract partial class UsingItemBase : RenderBase
{
    private readonly Synced<bool> m_hasUsed;

    protected UsingItemBase() => m_hasUsed = NewState().Field<bool>(2);

    /// <summary>Raised on every peer that plays the use, with the net id of the user.</summary>
    public event Action<uint>? onUsingItem;

    public bool hasUsed => m_hasUsed;

    /// <summary>The one entry point of a use.</summary>
    /// <param name="pOtherRoot">The user, or null.</param>
    /// <param name="pNetIdObjectCollider">The user's net id.</param>
    /// <param name="pUsing">Whether the user got something from it.</param>
    /// <param name="pAutoUnspawn">Whether the item goes afterwards.</param>
    public virtual void UsingItem(SceneObject? pOtherRoot, uint pNetIdObjectCollider, bool pUsing, bool pAutoUnspawn) =>
        throw new NotImplementedException();
}
