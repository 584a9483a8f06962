using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Tutorial;

/// <summary>
/// The rules of the training. It ends after its last step; there is no winner, and a destroyed player returns immediately.
/// </summary>
public sealed class RulesProcessorTutorialMove : RulesProcessor
{
    private const string k_steps = "/TutorialUI";

    // The seconds until the menus are loaded, in which the player can read the last message.
    private const int k_secondsToReturn = 3;

    /// <summary>The steps; null before the round starts.</summary>
    public TutorialManager? tutorialManager { get; private set; }

    public override string GetRoundMessage() => "";

    public override string GetGameEndText() => Strings.GetValue("tutoMovStepEnd.msg");

    public override bool IsEndOfRound() => MatchOver = tutorialManager is { IsEnd: true };

    public override void StartRound()
    {
        tutorialManager = Engine.Objects.Scenes.Find(k_steps)!.Require<TutorialManager>();
        tutorialManager.Show(0, 0);
    }

    public override void TankDies(TankManager tank, TankManager? byTank)
    {
        base.TankDies(tank, byTank);
        if (NetServer.IsActive && !tank.m_IsBot)
            m_gameManager?.RespawnTank(tank, enableTank: true, 0, shield: 0, randomPoint: false, spawnPointIndex: -1);
    }

    public override void HandleKillerScore(TankManager? killer, TankManager killed, Weapon weapon) { }

    public override void HandleRoundEnd()
    {
        m_gameManager!.m_DelayToReturnLob = k_secondsToReturn;
        if (!MatchOver || GameManager.s_Tanks.FirstOrDefault() is not { m_PlayerIdentity: { } player })
            return;
        player.ReportDeed(Deed.FinishTraining);
        // Every match reports this one at the return to the menus. There the tutorial would hold its message back for minutes.
        player.ReportDeed(Deed.ReturnFromMatch);
    }

    public override string GetRoundEndText() => "";

    public override bool ReportQuit()
    {
        if (tutorialManager is not { } lessons)
            return false;
        AnalyticsManager.TutorialSkip(lessons.getCurrentTutorialItem.m_ID);
        return true;
    }
}
