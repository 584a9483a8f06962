using Ironvale.Engine.UI;

namespace Ironvale.Tutorial;

/// <summary>
/// A control of the panel under a step of the tutorial. The step covers the panel, and shows a copy of the control that the
/// player can use.
/// </summary>
/// <param name="m_cloneItem">The original control.</param>
public sealed record CloneItem(UiRect m_cloneItem)
{
    /// <summary>Whether keys and pads can't move the focus away from the copy.</summary>
    public bool m_removeNavigation { get; init; }

    /// <summary>Whether the copy loses the original's actions for a click.</summary>
    public bool m_removeOnClickEvent { get; init; }

    /// <summary>Whether a click on the copy ends the step.</summary>
    public bool m_onClickMoveNextStep { get; init; }

    public Action? m_customClick { get; init; }

    public bool ChangesClick => m_removeNavigation || m_removeOnClickEvent || m_onClickMoveNextStep || m_customClick is not null;
}
