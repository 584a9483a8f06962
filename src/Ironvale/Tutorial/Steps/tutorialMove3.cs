using Ironvale.Combat.Weapons;
using Ironvale.Engine.UI;

namespace Ironvale.Tutorial;

/// <summary>Asks the player to fire.</summary>
public sealed class tutorialMove3 : TutorialMoveBase
{
    private const double k_delay = 2;

    private bool m_hasFired;

    public TouchPointer m_Button { get; set; } = null!;

    /// <summary>The text that says how to choose the range.</summary>
    public Label m_Note { get; set; } = null!;

    protected override void OnEnabled()
    {
        m_hasFired = false;
        m_Button.ShowFire();
        Own?.m_Shooting?.OnFire = OnFire;
        // With a mouse, most players click a target immediately, so this lesson already lets clicks fire. On a touch screen, a
        // later lesson explains how to fire by a tap.
        if (KvSystemInfo.IsTouchSuported())
            return;
        Own?.m_PlayMove?.enableAutoFire = true;
        m_Note.Phrase = Phrase.Of("Training.FireOrClickNote");
    }

    protected override void OnDisabled() => Own?.m_Shooting?.OnFire = null;

    private void OnFire(Shooting gun, Action<bool> answer)
    {
        if (!m_hasFired)
            NextAfter(k_delay);
        m_hasFired = true;
        answer(true);
    }
}
