using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>Closes a dialog by a click beside it.</summary>
public sealed class UICloseWindowsOnClick : Component, IUiListener
{
    /// <summary>The dialog itself, where clicks do nothing.</summary>
    public UiRect? m_IgnoreArea { get; set; }

    public void Hear(UiEvent happened)
    {
        if (happened.Kind == UiEventKind.Click && m_IgnoreArea is not null
            && !m_IgnoreArea.ScreenArea.Contains(happened.PressPosition))
            WindowsManager.Instance!.GoBackWindow(playSound: true);
    }
}
