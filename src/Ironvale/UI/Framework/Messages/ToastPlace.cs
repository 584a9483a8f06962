using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>
/// Marks the part of a panel on which short messages are centred horizontally, because they cover no texts and buttons there.
/// </summary>
public sealed class ToastPlace : Component
{
    /// <summary>
    /// How far the messages are moved up from their usual place near the lower edge of the screen, in canvas units. If
    /// there is a <see cref="m_Gap"/>, they are also moved up by the height of the screen, so a negative number brings them back
    /// into view.
    /// </summary>
    public float m_Lift { get; set; }

    /// <summary>
    /// A free area at the upper edge of the screen, where the messages are shown instead. Null to show them near the lower edge.
    /// </summary>
    public UiRect? m_Gap { get; set; }
}
