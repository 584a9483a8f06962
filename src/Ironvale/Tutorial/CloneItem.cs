using Ironvale.Engine.UI;

namespace Ironvale.Tutorial;

/// <summary>
/// A control of the panel under a step of the tutorial. The step covers the panel, and shows a copy of the control that the
/// player can use.
/// </summary>
/// <param name="m_cloneItem">The original control.</param>
/// <param name="Add">
/// Adds another control like it, with the actions for a click that its panel gives it. Actions that were added to the original
/// later aren't for the copy.
/// </param>
public sealed record CloneItem(UiRect m_cloneItem, Func<UiRect, UiRect> Add)
{
    /// <summary>Whether keys and pads can't move the focus away from the copy.</summary>
    public bool m_removeNavigation { get; init; }

    /// <summary>Whether a click on the copy ends the step.</summary>
    public bool m_onClickMoveNextStep { get; init; }

    public Action? m_customClick { get; init; }

    public bool ChangesClick => m_removeNavigation || m_onClickMoveNextStep || m_customClick is not null;
}
