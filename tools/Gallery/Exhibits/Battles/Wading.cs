/*
 * Puts three tanks into the water of the Lantern Bay map, with heights taken from the map's own
 * land. Two get a constant forward input and the third gets none, so moving and resting tanks can
 * be compared.
 */
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Content.Models;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Tanks in the shallow sea, of which one stands still.</summary>
public class Wading : Exhibit
{
    public override string About => "tanks that drive through shallow water";

    public override float SecondsBeforePicture => 1.9f;

    public override void Show()
    {
        Battlefield.Begin(11, BayLand.Land.On(-43, 2), new LanternBay());
        Add(Badger.Model, -52, 1, 70, 0x2F8BFF, speed: 1);
        Add(Hornet.Model, -36, 9, 290, 0xDE5B44, speed: 0.8f);
        Add(Badger.Model, -41, -5, 130, 0xE8B23A, speed: 0);
    }

    private static void Add(Template look, float x, float z, float turn, int colour, float speed)
    {
        var tank = Battlefield.AddTank(look, BayLand.Land.On(x, z), turn, colour);
        // The input is set once and nothing here changes it later, so a tank keeps its speed; 0
        // leaves it standing.
        tank.Require<LandVehicle>().m_MovementInputValue = speed;
    }
}
