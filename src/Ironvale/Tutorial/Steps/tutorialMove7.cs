using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.UI;

namespace Ironvale.Tutorial;

/// <summary>
/// Asks the player to drive over the player's own mine, which becomes active after the tank has left it. The step also ends when
/// a mine hits the enemy. If the mine is gone and has hit neither, the step before asks for another one.
/// </summary>
public sealed class tutorialMove7 : TutorialMoveBase
{
    // The seconds for which the player sees what the mine has done to the enemy.
    private const double k_delay = 2;

    private Health? m_health;
    private Health? m_enemy;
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
        m_enemy = Enemy?.m_Health;
        m_enemy?.onTakeDamage += OnEnemyTakesDamage;
        KeepStocked(ArtefactType.TankMine);
        StartRoutine(KeepGuiding());
    }

    protected override void OnDisabled() => Stop();

    private void Stop()
    {
        StopAllRoutines();
        m_health?.onTakeDamage -= OnTakeDamage;
        m_health = null;
        m_enemy?.onTakeDamage -= OnEnemyTakesDamage;
        m_enemy = null;
        HideMark();
    }

    // An exploded mine stays in the list for some seconds.
    private static bool IsLeft(MineActivation mine) => !mine.m_Explosion.exploded;

    private void Guide()
    {
        var armed = MineActivation.s_List.Find(static mine => IsLeft(mine) && mine.mineActivation);
        m_Task.Phrase = Phrase.Of(armed is null ? "Training.LeaveMine" : "Training.OverMine");
        m_Note.Phrase = Phrase.Of(armed is null ? "Training.LeaveMineNote" : "Training.OverMineNote");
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

    private void OnEnemyTakesDamage(float amount, SceneObject? byEnemy, Weapon weapon)
    {
        if (weapon != Weapon.TankMine)
            return;
        Stop();
        NextAfter(k_delay);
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
        do
        {
            Guide();
            yield return interval;
        }
        while (MineActivation.s_List.Exists(IsLeft));
        tutorialManager.MoveBy(-1);
    }
}
