/*
 * Brings about hits and deaths directly with TakeDamage and Kill, steps the game loop, and reads
 * from the scene what the player would see: floating numbers, the killer's plate, the line of the
 * deadly shot, arrows and the landing mark. Tests about places on the screen often stop the camera
 * and move tanks with Put, and DieInMiddle prepares this for those about the killer's name. Many
 * of these signs live only for a moment, so the length of each step decides whether a check falls
 * into that life or after it.
 */
using Ironvale.Combat.Control;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Equipment;
using Ironvale.Content.Items;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

/// <summary>Tests how the game shows the player's own hits, kills and deaths.</summary>
public class MomentTests : MatchTest
{
    /// <summary>
    /// Joins a sign's text with its note. A sign without a note gives "−30 ", and Trim makes "−30"
    /// of it.
    /// </summary>
    private static IEnumerable<string> Signs =>
        Scenes.FindAll<FloatingSign>().Select(static sign => $"{sign.m_Text.Text} {sign.m_Note?.Text}".Trim());

    /// <summary>
    /// The place of the mark that shows where a shot would land while the player holds the fire key; null while it is hidden.
    /// </summary>
    private static Vector3? LandingMark => Scenes.FindAll<MeshRenderer>()
        .Find(static part => part.Object.Parent?.Name.StartsWith("LandingMark") == true)?.Position;

    private static IEnumerable<string> Toasts =>
        WindowsManager.Instance!.m_NotificationPanel!.Object.GetAllInTree<InGameNotification>()
            .Select(static row => row.GetNotificationText());

    /// <summary>
    /// The window's size in pixels. A fraction of the screen times this is a point for Put: (0.5,
    /// 0.5) becomes (640, 360) in a window of 1280 by 720.
    /// </summary>
    private static Vector2 Screen => new(Window.Width, Window.Height);

    [Fact]
    public void Hits_and_kills_are_shown_where_they_happen_and_only_to_their_player()
    {
        StartMatch("FreeForAll");
        var enemies = Bots.Take(3).ToList();
        enemies[0].m_Health!.TakeDamage(30, Own.m_Instance, Weapon.TankShell);
        // The same damage, but from another bot. It must leave no number, so the list below holds
        // just one.
        enemies[1].m_Health!.TakeDamage(30, enemies[0].m_Instance, Weapon.TankShell);
        GameLoop.StepFor(0.2);
        Assert.Equal(["−30"], Signs);
        Kill(enemies[0], Own);
        GameLoop.StepFor(0.4);
        Assert.Contains($"+400 {Icons.Skull} {enemies[0].GetName()}", Signs);
        // The points already tell of the player's own kill, so no message repeats it. A kill
        // between two bots is the opposite case: a message and no sign.
        Assert.Empty(Toasts);
        Kill(enemies[1], enemies[2]);
        GameLoop.StepFor(1.5);
        Assert.Equal([$"{enemies[2].GetName()} destroyed {enemies[1].GetName()}"], Toasts);
        Assert.Empty(Signs);
    }

    [Fact]
    public void A_player_reads_that_the_gun_stand_out_of_a_crate_is_the_players_own()
    {
        StartMatch("FreeForAll");
        var bot = Bots.First().m_Instance;
        bot.Position = Own.m_Instance.Position + new Vector3(30, 0, 0);
        // The bot goes first, while no stand of the player exists, so its stand has to leave the
        // list of signs empty.
        foreach (var (tank, signs) in ((SceneObject, string[])[])[(bot, []), (Own.m_Instance, ["Your sentry gun"])])
        {
            // The item appears right where the tank is, so that the tank takes it at once and
            // becomes the owner of the stand.
            NetServer.Spawn(Pool.Find(Util.k_Pool)!.Take(PickupTemplates.GunStand, tank.Position));
            GameLoop.StepFor(0.3);
            var stand = Scenes.FindAll<mg_stand>().Single(stand => stand.owner == tank);
            Assert.Equal(signs, Signs);
            // The sign has to hang at the stand, not at the tank. For the bot there is no sign,
            // and Assert.All passes on an empty list.
            Assert.All(Scenes.FindAll<FloatingSign>(), sign =>
                Assert.InRange(Vector3.Distance(sign.Object.Parent!.Position, stand.Position), 0, 1));
        }
    }

    [Fact]
    public void The_hits_of_a_fast_gun_add_up_in_one_number()
    {
        StartMatch("FreeForAll");
        var enemy = Bots.First().m_Health!;
        // Twelve hits of 3, each 0.1 s after the one before, have to give one sign with −36 and
        // not twelve signs.
        for (var hit = 0; hit < 12; hit++)
        {
            enemy.TakeDamage(3, Own.m_Instance, Weapon.Dot30MachineGun);
            GameLoop.StepFor(0.1);
        }
        Assert.Equal(["−36"], Signs);
        GameLoop.StepFor(1);
        Assert.Empty(Signs);
        // The old sum has gone after a second without hits, so this hit begins a new number at 3
        // and not at 39.
        enemy.TakeDamage(3, Own.m_Instance, Weapon.Dot30MachineGun);
        Assert.Equal(["−3"], Signs);
    }

    [Fact]
    public void While_a_fast_gun_and_a_cannon_hit_the_same_tank_their_numbers_stay_beside_it()
    {
        StartMatch("FreeForAll");
        var enemy = Bots.First().m_Health!;
        // The enemy has to survive the whole test: 60 hits of 3 and 8 of 20 take 340 of these
        // 1000.
        enemy.startingHealth = enemy.currentHealth = 1000;
        for (var hit = 0; hit < 60; hit++)
        {
            enemy.TakeDamage(3, Own.m_Instance, Weapon.Dot30MachineGun);
            if (hit % 8 == 0)
                enemy.TakeDamage(20, Own.m_Instance, Weapon.TankShell);
            GameLoop.StepFor(0.1);
        }
        // Numbers from the two weapons push each other upwards, and over six seconds of fire that
        // must not add up to a rise of more than 6.
        Assert.All(Scenes.FindAll<FloatingSign>(), static sign => Assert.InRange(sign.Object.Require<FacesCamera>().Rise, 0, 6));
    }

    [Fact]
    public void Two_shells_that_hit_in_quick_succession_have_a_number_each()
    {
        StartMatch("FreeForAll");
        var enemy = Bots.First();
        enemy.m_Instance.Require<Body>().IsKinematic = true;
        enemy.m_Health!.TakeDamage(12, Own.m_Instance, Weapon.TankShell);
        // Unlike the hits of a machine gun, these two must not be added up to −27, although the
        // first number is still visible when the second shell hits.
        GameLoop.StepFor(0.3);
        enemy.m_Health.TakeDamage(15, Own.m_Instance, Weapon.TankShell);
        GameLoop.StepFor(0.3);
        // The sorting makes the comparison independent of the order in which the scene returns the
        // signs.
        Assert.Equal(["−12", "−15"], Signs.Order());
        var areas = Scenes.FindAll<FloatingSign>().Select(static sign => sign.m_Text.Rect.ScreenArea).ToList();
        Assert.False(areas[0].Overlaps(areas[1]));
    }

    [Theory]
    [InlineData(0, 6)]
    [InlineData(0, -6)]
    [InlineData(6, 0)]
    [InlineData(-6, 0)]
    public void The_number_of_a_hit_on_a_near_enemy_is_not_on_the_players_own_tank(float right, float up)
    {
        StartMatch("FreeForAll");
        var camera = Camera.Main!;
        var enemy = Bots.First();
        enemy.m_Instance.Require<Body>().IsKinematic = true;
        // The camera's up direction, laid along the ground, runs up the picture. So the four cases
        // put the enemy 6 units above, below, right and left of the player as seen on the screen.
        enemy.m_Instance.Position = Own.m_Instance.Position
            + camera.Object.Right * right + Vectors.AlongGround(camera.Object.Up) * up;
        enemy.m_Health!.TakeDamage(3, Own.m_Instance, Weapon.TankShell);
        GameLoop.StepFor(0.2);
        var sign = Assert.Single(Scenes.FindAll<FloatingSign>()).m_Text.Rect.ScreenArea.Centre;
        // Only the horizontal distance counts. That is the hard case for an enemy above or below,
        // whose own X is close to that of the player's tank.
        Assert.True(MathF.Abs(sign.X - camera.WorldToScreen(Own.m_Instance.Position).X) > 60);
    }

    [Fact]
    public void A_hit_reddens_the_edges_shakes_the_picture_for_a_moment_and_points_at_the_enemy_who_fired()
    {
        StartMatch("FreeForAll");
        // Without a shield the damage reaches the tank itself.
        Own.m_Health!.SetShieldLevel(0);
        var camera = Camera.Main!.Object;
        // The place relative to the parent shows the shaking alone, without the way that the
        // camera's rig travels.
        var home = camera.LocalPosition;
        var edges = OwnMoments.Instance!.m_Edges.Object;
        // The player's own mine comes first: it reddens the edges and shakes the picture, but
        // there is no enemy for a mark to point at. The second pass also checks at its start that
        // the edges of the first have gone.
        foreach (var enemy in (TankManager[])[Own, Bots.First()])
        {
            Assert.False(edges.Active);
            Own.m_Health.TakeDamage(5, enemy.m_Instance, Weapon.TankMine);
            GameLoop.StepFor(0.1);
            Assert.True(edges.Active);
            Assert.NotEqual(home, camera.LocalPosition);
            Assert.Equal(
                enemy == Own ? 0 : 1, Scenes.FindAll<PassingMark>().Count(static mark => mark.Name.StartsWith("HitSide")));
            GameLoop.StepFor(2);
            Assert.InRange(Vector3.Distance(home, camera.LocalPosition), 0, 0.01f);
        }
    }

    [Theory]
    [InlineData(0.1f, 0.92f)]
    [InlineData(0.5f, 0.93f)]
    [InlineData(0.97f, 0.9f)]
    public void The_points_for_a_kill_lie_beside_the_plates_of_the_display(float x, float y)
    {
        StartMatch("FreeForAll");
        Scenes.FindFirst<CameraControl>()!.Enabled = false;
        var victim = Bots.First();
        Put(victim, new Vector2(x, y) * Screen);
        Kill(victim, Own);
        GameLoop.StepFor(0.5);
        var sign = Assert.Single(Scenes.FindAll<FloatingSign>()).m_Group.Object.Require<UiRect>().ScreenArea;
        // Allows one pixel beyond each edge of the window for rounding.
        Assert.True(sign.X > -1 && sign.Y > -1 && sign.MaxX < Window.Width + 1 && sign.MaxY < Window.Height + 1, $"{sign}");
        Assert.DoesNotContain(Scenes.FindAll<TakesPlace>(), plate =>
        {
            // Counts as an overlap only if it is deeper than 2 pixels: a plate that ends at 101
            // and a sign that begins at 100 are still beside each other.
            var area = plate.Object.Require<UiRect>().ScreenArea;
            return sign.X < area.MaxX - 2 && sign.MaxX > area.X + 2 && sign.Y < area.MaxY - 2 && sign.MaxY > area.Y + 2;
        });
    }

    [Fact]
    public void The_points_for_the_last_kill_make_room_for_the_results()
    {
        var match = StartMatch("FreeForAll");
        ((FreeForAll)match.rulesProcessor!).killLimit = 1;
        Kill(Bots.First(), Own);
        StepUntil(static () => HUDPanel.ShowsResults);
        // The signs get one more step to react to the results. They may still exist after it, but
        // must be invisible.
        GameLoop.Step();
        Assert.All(Scenes.FindAll<FloatingSign>(), static sign => Assert.Equal(0, sign.m_Group.Alpha));
    }

    [Fact]
    public void While_a_shot_charges_a_mark_moves_outwards_to_where_it_would_land()
    {
        StartMatch("FreeForAll");
        InputFeed.Press(Key.Space);
        GameLoop.StepFor(0.15);
        var near = Distance();
        GameLoop.StepFor(0.4);
        // The mark has to begin at least 2 units from the tank and be at least 3 units farther out
        // 0.4 s later: if it was at 4, it now has to be at 7 or more.
        Assert.InRange(near, 2, Distance() - 3);
        InputFeed.Release(Key.Space);
        GameLoop.StepFor(0.2);
        Assert.Equal(0, Distance());

        // A hidden mark gives 0, which is how the check after the release sees that the mark has
        // gone.
        static float Distance() => LandingMark is { } mark ? Vector3.Distance(mark, Own.m_Instance.Position) : 0;
    }

    [Fact]
    public void The_mark_of_a_charging_shot_stops_at_the_enemy_before_the_barrel()
    {
        StartMatch("FreeForAll");
        var enemy = Bots.First().m_Instance;
        var gun = Own.m_Instance.Require<Shooting>();
        InputFeed.Press(Key.Space);
        for (var time = 0.0; time < 0.6; time += 1.0 / 60)
        {
            // Placed anew before each step, so that the enemy stays 10 units before the barrel
            // even if the turret turns or the bot drives on.
            enemy.Position = gun.turret!.Position + Vector3.Normalize(gun.turret.Forward with { Y = 0 }) * 10;
            GameLoop.Step();
        }
        // The shot has to be charging still, since the mark disappears once the key is released
        // and the shot is gone.
        Assert.False(gun.fired);
        Assert.InRange(Vector3.Distance(LandingMark!.Value, enemy.Position), 0, 2);
    }

    [Fact]
    public void A_player_who_leaves_a_match_while_destroyed_begins_the_next_one_by_day()
    {
        StartMatch("FreeForAll");
        // The sunlight changes while the player is destroyed. The light of the first match is kept
        // here to compare the second with it.
        var day = Camera.Main!.Lighting.Sun;
        Kill(Own, Bots.First());
        GameLoop.StepFor(1);
        InputFeed.Tap(Key.Escape);
        GameLoop.StepFor(0.3);
        Click("Leave");
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        StartMatch("FreeForAll");
        GameLoop.StepFor(1);
        Assert.Equal(day, Camera.Main!.Lighting.Sun);
        // This list is static, so it does not vanish with the scene and could carry the last death
        // into the next match.
        Assert.Empty(CameraControl.s_Story);
    }

    [Fact]
    public void A_destroyed_player_sees_the_killer_until_the_next_life()
    {
        StartMatch("FreeForAll");
        var killer = Bots.First();
        var day = Camera.Main!.Lighting.Sun;
        Kill(Own, killer);
        GameLoop.StepFor(1);
        var plate = Assert.Single(Scenes.FindAll<KillerPlate>());
        Assert.Equal(killer.GetName(), plate.m_Name.Text);
        var outline = killer.m_Instance.Require<ModelOutline>();
        // The killer's outline has a colour of its own until the player lives again; the check
        // further down expects another by then.
        var colour = outline.Colour;
        Assert.NotEqual(day, Camera.Main.Lighting.Sun);
        // The killer drives on, and both tanks stay between the displays at the top of the screen and the panel at the bottom.
        killer.m_Instance.Position = Own.m_Instance.Position + new Vector3(20, 0, 12);
        GameLoop.StepFor(2);
        Assert.All([Own.m_Instance, killer.m_Instance], AssertSeen);
        // When the killer is beyond the edge of the screen, the killer's name stays at that edge and shows the direction.
        killer.m_Instance.Position = Own.m_Instance.Position + new Vector3(90, 0, 12);
        GameLoop.StepFor(1);
        var way = Assert.Single(Scenes.FindAll<DeadlyWay>());
        Assert.All([plate.Object.Parent!, way.From!], at =>
            Assert.InRange(Vector3.Distance(killer.m_Instance.Position, at.Position), 0, 1));
        // The killer's tank is now outside the picture, so the plate is checked in its place. Its
        // parent still follows the tank, as asserted above, while the plate itself is held at the
        // edge.
        Assert.All([Own.m_Instance, plate.Object], AssertSeen);

        StepUntil(static () => Own.IsAlive, 20);
        GameLoop.StepFor(1);
        Assert.Empty(Scenes.FindAll<KillerPlate>());
        Assert.Empty(Scenes.FindAll<DeadlyWay>());
        Assert.NotEqual(colour, outline.Colour);
        Assert.True(Own.m_Instance.Require<ModelOutline>().Enabled);
        Assert.Equal(day, Camera.Main.Lighting.Sun);

        static void AssertSeen(SceneObject one)
        {
            // These limits are fixed pixels for a window 1280 wide: 60 are kept free at each side,
            // and more at the top and the bottom for the displays.
            var place = Camera.Main!.WorldToScreen(one.Position);
            Assert.True(place is { X: > 60 and < 1220, Y: > 130 and < 610 }, $"{one.Name} is at {place}.");
        }
    }

    [Fact]
    public void The_way_of_the_shot_begins_at_the_gun_of_a_killer_who_is_destroyed()
    {
        StartMatch("FreeForAll");
        new SceneObject("Peace").Add<Peace>();
        var killer = Bots.First();
        var gun = Pool.Require(GameConsts.PoolName).Take(GunStand.Template, Own.m_Instance.Position + Vector3.UnitX * 8);
        // The stand belongs to the killer before it is spawned. It survives the killer's tank,
        // which is destroyed next without anyone getting the kill.
        gun.Require<IOwner>().SetLeader(killer.m_Instance);
        NetServer.Spawn(gun);
        Kill(killer, null);
        GameLoop.StepFor(0.5);
        Kill(Own, killer);
        GameLoop.StepFor(1);
        Assert.Equal(killer.GetName(), Assert.Single(Scenes.FindAll<KillerPlate>()).m_Name.Text);
        // The line has to start at the stand, 8 units from the player, and not at the place of the
        // destroyed tank.
        Assert.InRange(Vector3.Distance(gun.Position, Assert.Single(Scenes.FindAll<DeadlyWay>()).From!.Position), 0, 1);
    }

    [Fact]
    public void Short_messages_leave_the_name_of_the_killer_uncovered_wherever_that_tank_is()
    {
        var killer = DieInMiddle();
        foreach (var bot in Bots.Skip(1).ToList())
            Kill(bot, null);
        // Moves the killer along a column at a fifth of the width, where the messages are, in
        // steps of a twentieth of the height.
        for (var height = 0.15f; height < 0.6f; height += 0.05f)
        {
            WindowsManager.Toast("by the way", 9);
            Put(killer, new Vector2(0.2f, height) * Screen);
            GameLoop.StepFor(0.1);
            var name = TakenBy(OverBattle.Killer)!.Value;
            // Select is deferred, so each check below reads where the plates are at that moment.
            // They have 0.7 s to move away from the name, whose area was read once.
            var rows = WindowsManager.Instance!.m_NotificationPanel!.Object.GetAllInTree<InGameNotification>()
                .Select(static row => row.Object.Find("Plate")!.Require<UiRect>().ScreenArea);
            StepUntil(() => !rows.Any(row => row.Overlaps(name)), 0.7);
        }
    }

    [Theory]
    [InlineData(1.4f, 0.1f)]
    [InlineData(0.2f, -1.5f)]
    [InlineData(-0.3f, 1.6f)]
    public void The_name_of_a_killer_beyond_the_picture_stands_on_the_way_to_that_tank(float x, float y)
    {
        var killer = DieInMiddle();
        Put(killer, new Vector2(x, y) * Screen);
        GameLoop.StepFor(0.2);
        // The direction from the middle of the screen to the tank, in pixels. For (1.4, 0.1) and
        // 1280 by 720 that is (1152, −288), which becomes about (0.97, −0.24).
        var way = Vector2.Normalize(new Vector2(x - 0.5f, y - 0.5f) * Screen);
        var name = TakenBy(OverBattle.Killer)!.Value.Centre - Screen / 2;
        // The product with the dot gives the point of the line nearest to the name, so this
        // distance tells how far the name is off the line: at most 5 pixels.
        Assert.InRange(Vector2.Distance(name, way * Vector2.Dot(name, way)), 0, 5);
    }

    [Fact]
    public void No_arrow_lies_over_the_name_of_the_killer()
    {
        var killer = DieInMiddle();
        Put(killer, new Vector2(0.4f, 0.715f) * Screen);
        var others = Bots.Skip(1).ToList();
        // Lines the others up beyond the edge, below or above the killer's column: with six of
        // them X runs from 0.25 to 0.5 of the width, so their arrows crowd around the name at 0.4.
        for (var i = 0; i < others.Count; i++)
            Put(others[i], new Vector2(0.4f + (i - 3) * 0.05f, 1.2f) * Screen);
        GameLoop.StepFor(0.3);
        var name = TakenBy(OverBattle.Killer)!.Value;
        var arrows = UIInfoGame.Instance!.listOffScreendIndicator.FindAll(static arrow => arrow is { Object.ActiveInTree: true });
        // Each of the others needs a visible arrow; with fewer, the check for overlaps would prove
        // less.
        Assert.Equal(others.Count, arrows.Count);
        Assert.All(arrows, arrow => Assert.False(arrow!.miniTankIndicator!.Require<UiRect>().ScreenArea.Overlaps(name)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_who_watches_a_round_reads_the_killers_name_until_that_tank_dies_or_the_round_ends(bool roundEnds)
    {
        var match = StartMatch("LastManStanding");
        var killer = Bots.First();
        Kill(Own, killer);
        // The weakest bots fall first.
        killer.m_Health!.currentHealth = 1000;
        GameLoop.StepFor(10);
        // After ten seconds the name still stands there, but the line of the shot has gone.
        Assert.Equal((1, 0), CountTraces());
        // If the other bots die, the killer is the last one standing and the round ends. If only
        // the killer dies, the others fight on.
        foreach (var victim in roundEnds ? Bots.Skip(1).ToArray() : [killer])
            Kill(victim, null);
        GameLoop.StepFor(0.2);
        Assert.Equal(!roundEnds, match.state == GameState.Playing);
        Assert.Equal((0, 0), CountTraces());

        static (int Names, int Ways) CountTraces() =>
            (Scenes.FindAll<KillerPlate>().Count, Scenes.FindAll<DeadlyWay>().Count);
    }

    [Fact]
    public void Two_tanks_that_destroy_each_other_leave_both_names_readable()
    {
        StartMatch("FreeForAll");
        Scenes.FindFirst<CameraControl>()!.Enabled = false;
        var killer = Bots.First();
        Put(killer, 0.5f * Screen);
        Kill(Own, killer);
        GameLoop.StepFor(0.3);
        Kill(killer, Own);
        GameLoop.StepFor(0.6);
        var sign = Assert.Single(Scenes.FindAll<FloatingSign>()).m_Group.Object.Require<UiRect>().ScreenArea;
        var name = TakenBy(OverBattle.Killer)!.Value;
        // The centres have to be farther apart than half of both heights together, less 2 pixels:
        // with heights of 30 and 20 that is more than 23.
        Assert.True(MathF.Abs(sign.Centre.Y - name.Centre.Y) > (sign.Height + name.Height) / 2 - 2, $"{sign} {name}");
    }

    [Fact]
    public void A_killer_who_dies_at_once_is_still_named_for_a_moment()
    {
        StartMatch("LastManStanding");
        var killer = Bots.First();
        Kill(Own, killer);
        GameLoop.StepFor(1);
        // The killer dies only a second after the player. The name has to last for at least
        // another second and be gone two seconds later, whereas a killer who dies long after the
        // player loses it at once, as the test of the watched round shows.
        Kill(killer, null);
        GameLoop.StepFor(1);
        Assert.Equal(killer.GetName(), Assert.Single(Scenes.FindAll<KillerPlate>()).m_Name.Text);
        GameLoop.StepFor(2);
        Assert.Empty(Scenes.FindAll<KillerPlate>());
    }

    [Theory]
    [InlineData("ProvingGround")]
    [InlineData("Frostmere")]
    [InlineData("Emberworks")]
    public void A_player_is_blue_on_each_map_and_no_two_tanks_have_the_same(string map)
    {
        StartBattle("FreeForAll", map);
        Assert.Equal(PlayerPalette.Blue, Own.m_PlayerIdentity!.m_Color.Value);
        Assert.All(Bots, static bot => Assert.NotEqual(Own.m_PlayerIdentity!.m_Color.Value, bot.m_PlayerIdentity!.m_Color.Value));
        // Seven different colours among the bots, none of them the player's, make eight in the
        // match.
        Assert.Equal(7, Bots.Select(static bot => bot.m_PlayerIdentity!.m_Color.Value).Distinct().Count());
    }

    /// <summary>
    /// Destroys the player, stops the camera with the player in the middle of the screen, and returns the killer.
    /// </summary>
    private TankManager DieInMiddle()
    {
        StartMatch("FreeForAll");
        var killer = Bots.First();
        Kill(Own, killer);
        // The camera reacts to the death first and is stopped only then. The player's tank is put
        // in the middle last, since a camera that still moved would shift it from there.
        GameLoop.StepFor(1);
        Scenes.FindFirst<CameraControl>()!.Enabled = false;
        Put(Own, Screen / 2);
        return killer;
    }
}
