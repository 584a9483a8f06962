using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>The message box. It shows a text and up to three buttons over all panels.</summary>
public sealed class UIInfoPanel : Component
{
    private Action? m_CancelAction;
    private int m_displays;

    public Label m_Title { get; set; } = null!;

    public Label infoText { get; set; } = null!;

    public Button m_bbOne { get; set; } = null!;

    public Button m_bbTwo { get; set; } = null!;

    public Button m_bbThree { get; set; } = null!;

    /// <summary>The buttons in the order in which choices use them.</summary>
    private Button[] Buttons => [m_bbOne, m_bbTwo, m_bbThree];

    /// <summary>
    /// Shows the box with new content. A click runs the choice's action and closes the box, unless the action has displayed new
    /// content.
    /// </summary>
    /// <param name="title">The title; empty for none.</param>
    /// <param name="info">The text in the player's language.</param>
    /// <param name="cancelAction">Called when the player goes back instead of choosing.</param>
    /// <param name="choices">The buttons. Choices without a text are left out.</param>
    public void Display(string title, string info, Action? cancelAction, params ReadOnlySpan<Choice> choices)
    {
        m_displays++;
        m_Title.Text = title;
        infoText.Text = info;
        m_CancelAction = cancelAction;
        m_Title.Object.Active = title.Length > 0;
        var buttons = Buttons;
        for (var i = 0; i < buttons.Length; i++)
            ConfigButton(buttons[i], i < choices.Length ? choices[i] : default);
        if (Object.Get<UISelectOnInput>() is { } keeper)
        {
            keeper.selectedObject = Array.Find(buttons, static button => button.Object.Active)?.Object;
            keeper.objectSelected = false;
        }
        WindowsManager.Instance!.ShowModal(Object);
    }

    /// <summary>Hides the box.</summary>
    /// <param name="pressBack">Whether the player went back, so that the cancel action is called.</param>
    public void Close(bool pressBack)
    {
        if (!Object.Active)
            return;
        WindowsManager.Instance!.HideModal(Object);
        if (pressBack)
            m_CancelAction?.Invoke();
    }

    private void ConfigButton(Button button, Choice choice)
    {
        button.Object.Active = !string.IsNullOrEmpty(choice.Text);
        button.Clicked.Clear();
        if (!button.Object.Active)
            return;
        button.Object.GetInTree<Label>(includeInactive: true)!.Text = choice.Text;
        button.Clicked.Add(() => Choose(choice.Action));
    }

    private void Choose(Action? action)
    {
        var displayed = m_displays;
        action?.Invoke();
        if (displayed == m_displays)
            Close(pressBack: false);
    }

    /// <summary>One of the box's buttons.</summary>
    /// <param name="Text">The button's text in the player's language.</param>
    /// <param name="Action">Called when the button is clicked; null to close the box only.</param>
    public readonly record struct Choice(string Text, Action? Action = null);
}
