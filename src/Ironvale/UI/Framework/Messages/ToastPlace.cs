namespace Ironvale.UI.Framework;

/// <summary>
/// Marks the part of a panel on which short messages are centred horizontally, because they cover no texts and buttons there.
/// </summary>
public sealed class ToastPlace : Component
{
    /// <summary>
    /// How far the messages are moved up from their usual place near the lower edge of the screen, in canvas units. If
    /// <see cref="m_IsAtTop"/> is true, they are also moved up by the height of the screen, so a negative number brings them back
    /// into view.
    /// </summary>
    public float m_Lift { get; set; }

    /// <summary>Whether the messages keep their distance from the upper edge of the screen instead of the lower one.</summary>
    public bool m_IsAtTop { get; set; }
}
