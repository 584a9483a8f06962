using Ironvale.Engine.UI;

namespace Ironvale.Tutorial;

/// <summary>
/// Praises the player on a lesson's card, the panel that explains the task. The card stays for a moment after the task is done,
/// and without praise the player would do the task again.
/// </summary>
public sealed class LessonPraise : Component
{
    private Phrase m_usualTask;
    private string m_usualIcon = "";
    private Color m_usualColour;
    private bool m_isShown;

    public Label m_Icon { get; set; } = null!;

    public Label m_Task { get; set; } = null!;

    /// <summary>The objects that explain the task. They are hidden during the praise.</summary>
    public List<SceneObject> m_Help { get; } = [];

    public void Show()
    {
        m_isShown = true;
        Put(Phrase.Of("Training.Done"), Icons.Check, Theme.Good, hasHelp: false);
    }

    protected override void OnCreated()
    {
        m_usualTask = m_Task.Phrase;
        m_usualIcon = m_Icon.Text;
        m_usualColour = m_Icon.Color;
    }

    /// <summary>
    /// Removes the praise of an earlier training. If there was none, the card's text stays, because the lesson may have set it.
    /// </summary>
    protected override void OnEnabled()
    {
        if (m_isShown)
            Put(m_usualTask, m_usualIcon, m_usualColour, hasHelp: true);
        m_isShown = false;
    }

    private void Put(Phrase task, string icon, Color colour, bool hasHelp)
    {
        m_Task.Phrase = task;
        m_Icon.Text = icon;
        m_Icon.Color = colour;
        foreach (var part in m_Help)
            part.Active = hasHelp;
    }
}
