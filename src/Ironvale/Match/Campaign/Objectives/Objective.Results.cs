using Ironvale.Match.Rules;

namespace Ironvale.Match.Objectives;

/// <summary>
/// Reports to the level's rules whether the objective was achieved or has failed. After the level is decided, only reports from
/// the same frame as the decision are still accepted.
/// </summary>
public abstract partial class Objective
{
    private static long s_fpsCount = -1;

    static Objective() => GameLoop.Resetting += static () => s_fpsCount = -1;

    protected void Achieved()
    {
        if (!IsAccepted(out var rules))
            return;
        TrySetNewlyUnlocked();
        rules.ObjectiveAchieved(this);
    }

    protected void Failed()
    {
        if (!IsAccepted(out var rules))
            return;
        TrySetLocked();
        rules.ObjectiveFailed(this);
    }

    private bool IsAccepted([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out SinglePlayerRulesProcessor? rules)
    {
        // Menus create objectives too, to show their texts, but have no match.
        rules = m_RulesProcessor ??= GameManager.Instance?.rulesProcessor as SinglePlayerRulesProcessor;
        if (GameManager.Instance is null || rules is null || (rules.MatchOver && s_fpsCount != Clock.Frame))
            return false;
        s_fpsCount = Clock.Frame;
        return true;
    }
}
