/*
 * Checks which things the radar and the satellite list, where their icons stand and when they go
 * away. SwitchOn makes a detector, gives it an owner and opens its display. A test then moves
 * tanks, steps time and reads m_ListDetected, which maps a detected object to its icon. Positions
 * count relative to the owner, which is never listed itself.
 */
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Equipment;
using Ironvale.Content.Items;
using Ironvale.Content.Panels;
using Ironvale.Engine.Multiplayer;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Tests.Combat.Vehicles;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Combat.Items;

public class DetectorTests : EquipmentTest
{
    [Fact]
    public void The_radar_shows_a_tank_that_its_line_has_passed_for_one_turn()
    {
        var owner = PlaceTank(new Vector3(10, 0, 10));
        // Seen from the owner this tank is 35 metres straight behind, and the next one about 74
        // metres away, beyond the 60 set below. The guns are 30 metres away and well in range, but
        // must not be listed, with or without an owner.
        var behind = PlaceTank(new Vector3(10, 0, -25));
        var far = PlaceTank(new Vector3(-45, 0, -40));
        PlaceGun(new Vector3(10, 0, -20), null);
        PlaceGun(new Vector3(12, 0, -20), owner);
        var radar = SwitchOn<RadarSystem>(Detectors.Radar, owner);
        radar.m_maxDistance = 60;
        // Half a turn of the radar's line takes six seconds.
        GameLoop.StepFor(5.7);
        Assert.Empty(radar.m_ListDetected);
        GameLoop.StepFor(0.7);
        var (entity, icon) = Assert.Single(radar.m_ListDetected);
        Assert.Equal(behind, entity);
        Assert.Equal(0, icon.Image.Rect.AnchoredPosition.X, 0.01f);
        // 35 metres behind the owner become -49 on the display.
        Assert.Equal(-35 * 168 / 120f, icon.Image.Rect.AnchoredPosition.Y, 0.01f);

        // Both tanks are now 20 metres in front of the owner, where the line passes when it
        // completes its turn after 12 seconds. The clock then stands at 12.4.
        far.Position = new Vector3(10, 0, 30);
        behind.Position = new Vector3(10, 0, 30);
        GameLoop.StepFor(6);
        Assert.Equal(2, radar.m_ListDetected.Count);
        radar.HUDPanelOnHide();
        Assert.Empty(radar.m_ListDetected);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void The_satellite_shows_all_tanks_at_once_and_boxes_to_players_who_paid_for_that(bool hasPaid, int shown)
    {
        // The purchase is entered before the satellite is made. It accounts for the second icon,
        // that of the box; the first is the enemy.
        if (hasPaid)
            new SceneObject("players").Add<PlayerDataManager>().GetMyNonConsumableItems()
                .Add(new NonConsumableItem { itemName = GameConsts.k_INC_SatPowerUpN5 });
        var owner = PlaceTank(Vector3.Zero);
        var enemy = PlaceTank(new Vector3(0, 0, -25));
        NetServer.Spawn(Pool.Take(PickupTemplates.Ammunition, new Vector3(20, 0, 0)));
        var satellite = SwitchOn<SatelliteSystem>(Detectors.Satelite, owner);
        GameLoop.StepFor(0.3);
        Assert.Equal(shown, satellite.m_ListDetected.Count);
        // The icon that has faded out is used again, and fades out again.
        for (var visit = 0; visit < 2; visit++)
        {
            // At 90 metres the enemy is out of reach. Its icon must still be listed after 0.4
            // seconds, while it fades, and be gone after 0.8.
            enemy.Position = new Vector3(0, 0, -90);
            GameLoop.StepFor(0.4);
            Assert.Equal(shown, satellite.m_ListDetected.Count);
            GameLoop.StepFor(0.4);
            Assert.Equal(shown - 1, satellite.m_ListDetected.Count);
            enemy.Position = new Vector3(0, 0, -25);
            GameLoop.StepFor(0.3);
            Assert.Equal(1, satellite.m_ListDetected[enemy].Alpha);
        }
    }

    [Fact]
    public void Friends_have_another_colour_than_enemies()
    {
        var owner = PlaceTank(Vector3.Zero);
        var enemy = PlaceTank(new Vector3(0, 0, -25));
        var friend = PlaceTank(new Vector3(0, 0, 25));
        // Owner and friend share a layer and the enemy keeps its own, which is what tells the
        // sides apart.
        owner.Layer = friend.Layer = GameLayers.Vehicles;
        var satellite = SwitchOn<SatelliteSystem>(Detectors.Satelite, owner);
        GameLoop.StepFor(0.3);
        Assert.Equal(SideMark.Friend, satellite.m_ListDetected[friend].Image.Color);
        Assert.NotEqual(SideMark.Friend, satellite.m_ListDetected[enemy].Image.Color);
    }

    private void PlaceGun(Vector3 at, SceneObject? owner)
    {
        var gun = Pool.Take(GunStand.Template, at);
        // The owner is set before the gun is spawned. Null leaves the gun without one.
        if (owner is not null)
            gun.Require<IOwner>().SetLeader(owner);
        NetServer.Spawn(gun);
    }

    /// <summary>
    /// The template must contain a display of type T, otherwise the lookup gives null and showing
    /// the panel fails. The owner is set before the first step, so the detector never runs without
    /// one.
    /// </summary>
    private static T SwitchOn<T>(Template template, SceneObject owner) where T : DetectorSystem
    {
        var artefact = template.Make();
        artefact.Require<IOwner>().SetLeader(owner);
        GameLoop.Step();
        var display = artefact.GetInTree<T>(includeInactive: true)!;
        display.HUDPanelOnShow();
        return display;
    }
}
