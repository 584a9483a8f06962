using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>A dialog that gives one answer to whoever opened it, also if the player goes back or another panel replaces it.</summary>
/// <typeparam name="T">The type of the answer. Its default value means that the player went back.</typeparam>
public abstract class UIAnswer<T> : Component
{
    private Action<T?>? m_answer;

    /// <summary>Closes the dialog, then gives the answer, because the receiver may open another panel.</summary>
    protected void Answer(T? value)
    {
        var answer = m_answer;
        m_answer = null;
        if (WindowsManager.Instance is { } windows && windows.currentPanel?.Object == Object)
            windows.GoBackWindow();
        answer?.Invoke(value);
    }

    protected override void OnDisabled()
    {
        var answer = m_answer;
        m_answer = null;
        answer?.Invoke(default);
    }

    /// <summary>Opens the dialog over the current panel.</summary>
    protected static void Ask(UiRect? panel, Action<T?> answer)
    {
        if (panel?.Object.Get<UIAnswer<T>>() is not { } dialog)
        {
            answer(default);
            return;
        }
        dialog.m_answer = answer;
        WindowsManager.Instance!.ChangeTo(panel, saveHistory: true, hideCurrentPanel: false);
    }
}
