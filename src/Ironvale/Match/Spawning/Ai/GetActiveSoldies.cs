using Ironvale.Engine.BehaviourTrees;
using Ironvale.Infantry;

namespace Ironvale.Match;

/// <summary>Counts the soldiers of two kinds that are on the map.</summary>
public sealed class GetActiveSoldies : TreeTask
{
    public Shared<SoldierType> TeamA = SoldierType.Military;
    public Shared<SoldierType> TeamB = SoldierType.Terrorist;

    /// <summary>Receives the number of soldiers of <see cref="TeamA"/>.</summary>
    public Shared<int>? CountMilitary;

    /// <summary>Receives the number of soldiers of <see cref="TeamB"/>.</summary>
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
