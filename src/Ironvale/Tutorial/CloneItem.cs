using Ironvale.Engine.UI;

namespace Ironvale.Tutorial;

/// <summary>A control of the screen below that a step copies over itself.</summary>
/// <param name="m_cloneItem">The real one.</param>
public sealed record CloneItem(UiRect m_cloneItem)
{
    /// <summary>Whether the focus can't leave the copy by keys.</summary>
    public bool m_removeNavigation { get; init; }

    /// <summary>Whether the copy forgets what code has made the control do.</summary>
    public bool m_removeOnClickEvent { get; init; }

    /// <summary>Whether a click on the copy ends the step.</summary>
    public bool m_onClickMoveNextStep { get; init; }

    public Action? m_customClick { get; init; }

    public bool ChangesClick => m_removeNavigation || m_removeOnClickEvent || m_onClickMoveNextStep || m_customClick is not null;
}
