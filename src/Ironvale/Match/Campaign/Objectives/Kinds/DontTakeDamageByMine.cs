/*
 * Fails the objective as soon as damage is reported whose weapon Util.isMine recognises as a mine.
 * The weapon alone decides; the amount and the enemy who caused it play no part.
 */
using Ironvale.Combat.Weapons;
using Ironvale.Net;

namespace Ironvale.Match.Objectives;

/// <summary>The player must not be damaged by a mine.</summary>
public sealed class DontTakeDamageByMine : OnTakeDamageObjective
{
    public override string objectiveDescription => Strings.GetValue("DontTakeDamageByMine.Description");

    public override string objectiveSummary => Strings.GetValue("DontTakeDamageByMine.Summary");

    protected override void onTakeDamage(float pAmount, SceneObject? pByEnemy, Weapon pWeapn)
    {
        if (Util.isMine(pWeapn))
            Failed();
    }
}
