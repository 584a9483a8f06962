namespace Ironvale.UI.Framework;

/// <summary>Marks the part of a menu over whose middle short messages stand, where they cover no texts and buttons.</summary>
public sealed class ToastPlace : Component
{
    /// <summary>How much higher than in other menus, in canvas units.</summary>
    public float m_Lift { get; set; }
}
