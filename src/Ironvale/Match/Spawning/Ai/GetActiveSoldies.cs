using Ironvale.Engine.BehaviourTrees;
using Ironvale.Infantry;

namespace Ironvale.Match;

/// <summary>Counts the soldiers of two sides.</summary>
public sealed class GetActiveSoldies : TreeTask
{
    public Shared<SoldierType> TeamA = SoldierType.Military;
    public Shared<SoldierType> TeamB = SoldierType.Terrorist;

    /// <summary>Gets how many of <see cref="TeamA"/> there are.</summary>
    public Shared<int>? CountMilitary;

    /// <summary>Gets how many of <see cref="TeamB"/> there are.</summary>
    public Shared<int>? CountTerrorist;

    protected override TaskResult OnTick()
    {
        var one = 0;
        var other = 0;
        foreach (var soldier in Soldier.s_Soldiers)
        {
            if (!soldier.Object.ActiveInTree)
                continue;
            if (soldier.GetSoldierType == TeamA.Value)
                one++;
            else if (soldier.GetSoldierType == TeamB.Value)
                other++;
        }
        CountMilitary?.Value = one;
        CountTerrorist?.Value = other;
        return TaskResult.Success;
    }
}
