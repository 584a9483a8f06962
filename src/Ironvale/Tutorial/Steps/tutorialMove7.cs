using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.UI;

namespace Ironvale.Tutorial;

/// <summary>
/// Asks the player to drive over the player's own mine, which becomes active after the tank has left it.
/// </summary>
public sealed class tutorialMove7 : TutorialMoveBase
{
    private Health? m_health;
    private SceneObject? m_mark;

    /// <summary>The mark that is placed above the active mine.</summary>
    public Template m_Arrow { get; set; } = null!;

    /// <summary>The text that says what to do.</summary>
    public Label m_Task { get; set; } = null!;

    /// <summary>The text that says what the mine does.</summary>
    public Label m_Note { get; set; } = null!;

    protected override void OnEnabled()
    {
        m_health = Own?.m_Health;
        m_health?.onTakeDamage += OnTakeDamage;
        KeepStocked(ArtefactType.TankMine);
        StartRoutine(KeepGuiding());
    }

    protected override void OnDisabled()
    {
        m_health?.onTakeDamage -= OnTakeDamage;
        m_health = null;
        HideMark();
    }

    private void Guide()
    {
        var mines = MineActivation.s_List;
        var armed = mines.Find(static mine => mine.mineActivation);
        var mustLeave = armed is null && mines.Count > 0;
        m_Task.Phrase = Phrase.Of(mustLeave ? "Training.LeaveMine" : armed is null ? "Training.Mine" : "Training.OverMine");
        m_Note.Phrase = Phrase.Of(mustLeave ? "Training.LeaveMineNote" : "Training.OverMineNote");
        if (armed is null)
            HideMark();
        else
            Mark(armed.Position);
    }

    private void OnTakeDamage(float amount, SceneObject? byEnemy, Weapon weapon)
    {
        if (weapon == Weapon.TankMine)
            tutorialManager.Next();
    }

    private void Mark(Vector3 place)
    {
        if (m_mark.IsAlive())
            m_mark.Position = place;
        else
            m_mark = m_Arrow.Place(place);
    }

    private void HideMark()
    {
        if (m_mark.IsAlive())
            m_mark.Destroy();
        m_mark = null;
    }

    private IEnumerator<Wait?> KeepGuiding()
    {
        var interval = Wait.Seconds(k_interval);
        while (true)
        {
            Guide();
            yield return interval;
        }
    }
}
