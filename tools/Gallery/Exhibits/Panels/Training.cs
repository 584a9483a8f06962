/*
 * These exhibits start the training from the main menu and then skip ahead to a chosen lesson.
 * Begin starts the tutorial as the menu does, and Continue calls Next on the tutorial manager as
 * often as Steps says. Most derived exhibits change just that number; the last one also moves the
 * enemy close to the player.
 */
using Ironvale.Match;
using Ironvale.Tutorial;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The beginning of the training. Derive from it to see another step.</summary>
public class Training : BattleWithBots
{
    public override string About => "the training's first step";

    protected virtual int Steps => 0;

    protected override void Begin() => WindowsManager.Instance!.mainPainel!.Object.Require<UIMainPanel>().startTutorial();

    protected override void Continue()
    {
        // Works only while a tutorial match is running: with other rules the cast throws.
        var lessons = ((RulesProcessorTutorialMove)GameManager.Instance!.rulesProcessor!).tutorialManager!;
        // With 0 steps the loop does nothing and the first lesson stays.
        for (var i = 0; i < Steps; i++)
            lessons.Next();
    }
}

public sealed class TrainingSeek : Training
{
    public override string About => "the training, with an enemy to be found";

    protected override int Steps => 2;
}

public sealed class TrainingMine : Training
{
    public override string About => "the training, with a mine to be laid and driven over";

    protected override int Steps => 3;
}

public sealed class TrainingAmmunition : Training
{
    public override string About => "the training, with ammunition to be fetched";

    protected override int Steps => 5;
}

public sealed class TrainingChange : Training
{
    public override string About => "the training, with the mines to be swapped for a gun";

    /// <summary>
    /// One more than for the turret below, so this lesson follows that one although it is declared
    /// before it.
    /// </summary>
    protected override int Steps => 8;
}

public sealed class TrainingTurret : Training
{
    public override string About => "the training, with a turret to be turned";

    protected override int Steps => 7;
}

public sealed class TrainingBeat : Training
{
    public override string About => "the training, with an enemy to be beaten";

    protected override int Steps => 10;

    protected override void Continue()
    {
        base.Continue();
        // The pattern needs at least two tanks, with the own one first; otherwise nothing moves.
        // The enemy lands about 8 units away, since 7 and 4 across give the root of 65, and half a
        // unit higher.
        if (GameManager.s_Tanks is [var own, var enemy, ..])
            enemy.m_Instance.Position = own.m_Instance.Position + new Vector3(7, 0.5f, 4);
    }
}
