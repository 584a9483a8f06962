/*
 * Sends a helicopter and a truck from beyond the scene to a drop point near its middle, each with
 * five soldiers of its own side. Send hands the whole journey to the vehicle's behaviour tree,
 * which gets its orders as named values.
 */
using Ironvale.Content.Aircraft;
using Ironvale.Content.Models;
using Ironvale.Content.Vehicles;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Infantry;

namespace Ironvale.Gallery.Exhibits;

/// <summary>A helicopter and a truck bring soldiers of two sides.</summary>
public class Transports : Exhibit
{
    public override string About => "a helicopter and a truck that bring soldiers";

    public override float SecondsBeforePicture => 7;

    public override void Show()
    {
        Battlefield.Begin(9.5f, new Vector3(0, 1, 0));
        Battlefield.AddTank(Badger.Model, new(1, 0, -6), 40, 0x2F8BFF);
        Send(TransportHelicopter.Template, new(-20, 0, 12), new(-5, 0, 3), SoldierType.Military);
        Send(TransportTruck.Template, new(28, 0, 2), new(7, 0, 1), SoldierType.Terrorist);
    }

    private static void Send(Template what, Vector3 from, Vector3 to, SoldierType who)
    {
        // The values are set before Start, so the tree has them from its first step. The names are
        // plain strings and must match those that the tree reads. The starting point doubles as
        // the place to return to.
        var tree = Battlefield.Place(what, from, 0).Require<BehaviourTree>();
        tree.Set("ExtractPoint", to);
        tree.Set("ReturnPosition", from);
        tree.Set("SoldierType", who);
        tree.Set("NumberSoldiersToSpawn", 5);
        tree.Start();
    }
}
