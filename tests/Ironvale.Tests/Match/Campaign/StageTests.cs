/*
 * Plays campaign levels from code and checks what a player meets in them: shielded bosses, places
 * to come back to, signs, arrows, tasks and clocks. A test first starts a level with a fixed seed,
 * because the GameManager, the player's tank and the stages it reads belong to the running level.
 * It then interferes directly, by switching stage objects on and off, moving the tank or dealing
 * damage, and steps the game so that the level can react. The checks read the objects of the scene
 * and shared lists such as MissionMark.s_List and GameManager.s_Vehicles.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Maps.Campaign;
using Ironvale.Content.Maps.CopperGulch;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Localisation;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Engine.UI;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using Guard = Ironvale.Content.Maps.Campaign.Guard;

namespace Ironvale.Tests.Match;

/// <summary>What a level shows at its beginning, where it leads the player, and where a destroyed player comes back.</summary>
public class StageTests : MatchTest
{
    /// <summary>
    /// Looked up again at each use, so it belongs to the level that is running now and needs one to
    /// be running. The tests use the index as the number of the stage, counted from zero, and [^1]
    /// as the last stage.
    /// </summary>
    private static List<ObjetiveArea> Stages => GameManager.Instance!.Object.Require<AssingObjetiveArea>().objetiveAreas;

    /// <summary>
    /// The same shot is fired before and after the stage begins, so that the stage alone explains
    /// the different result. The number is an index into Stages: 2 means the third entry.
    /// </summary>
    [Theory]
    [InlineData("FERRYMAN", 2)]
    [InlineData("RUNAWAY_ORE", 2)]
    [InlineData("NIGHT_TRAIN", 1)]
    [InlineData("THE_WORKS", 3)]
    public void What_the_opening_shows_stands_there_with_a_shield_until_its_stage_begins(string level, int stage)
    {
        StartLevel(level, seed: 1);
        var shown = Scenes.FindFirst<Opening>()!.Position;
        var unit = Scenes.FindFirst<StageShield>()!.Object;
        var health = unit.Require<HealthCustom>();
        // Read before the first shot, since IsHurt compares with it both times.
        var full = health.currentHealth;
        GameLoop.StepFor(5);
        Shoot();
        Assert.Equal((false, false), (IsHurt(), IsMarked()));
        Assert.True(health.shieldLevel > 0);
        // The height is left out, so only the distance on the map counts, with 2 units allowed.
        Assert.InRange(Vector2.Distance(new(shown.X, shown.Z), new(unit.Position.X, unit.Position.Z)), 0, 2);
        // The earlier stages are switched off as well, so that the wanted one is the only active
        // entry, as if the player had got that far.
        Stages.ForEach(static one => one.Object.Active = false);
        Stages[stage].Object.Active = true;
        // The shield and the marks need game time to follow the switch. A shot without this pause
        // could still meet the shield.
        GameLoop.StepFor(0.5);
        Shoot();
        Assert.Equal((true, true), (IsHurt(), IsMarked()));
        Assert.Equal(0, health.shieldLevel);

        void Shoot() => health.TakeDamage(5, Own.m_Instance, Weapon.TankShell);
        bool IsHurt() => health.currentHealth < full;
        bool IsMarked() => MissionMark.s_List.Exists(mark => mark.Targets.Contains(health));
    }

    /// <summary>
    /// The outline must not depend on AreEnemies alone. In the three checks that method gives
    /// false, true and false, for the shielded, the unshielded and the beaten level, while the
    /// outline stays red.
    /// </summary>
    [Fact]
    public void Enemies_keep_their_red_outline_while_they_wait_for_their_stage_and_after_a_victory()
    {
        StartLevel("FERRYMAN", seed: 1);
        StepUntil(static () => Own is { IsAlive: true, m_enabledMoviment: true });
        var boss = Scenes.FindFirst<StageShield>()!.Object;
        Assert.Equal((false, true), (GameManager.AreEnemies(boss, Own.m_Instance), IsRed()));
        // Removes the shield without touching the stages, so that nothing else in the level
        // changes between the two checks.
        Scenes.FindFirst<StageShield>()!.Destroy();
        GameLoop.Step();
        Assert.Equal((true, true), (GameManager.AreEnemies(boss, Own.m_Instance), IsRed()));
        var rules = (SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!;
        // Reports the first objective as achieved straight to the rules, which spares the test
        // from playing the level to its end.
        rules.ObjectiveAchieved(rules.objectives[0]);
        GameLoop.Step();
        Assert.Equal((false, true), (GameManager.AreEnemies(boss, Own.m_Instance), IsRed()));

        // Each colour but white counts as red here.
        bool IsRed() => boss.Require<ModelOutline>().Colour != Color.White;
    }

    /// <summary>
    /// Two things are checked separately: that a way for something as wide as a tank leads to the
    /// ring, and that no solid part of the surroundings is placed in it.
    /// </summary>
    [Fact]
    public void The_ring_at_the_mill_is_free_and_can_be_reached()
    {
        StartLevel("HARVEST_ROAD", seed: 1);
        Stages[^1].Object.Active = true;
        GameLoop.StepFor(0.5);
        var ring = Scenes.FindFirst<TargetZone>()!.Position;
        var path = new NavigationPath();
        // The way begins where the level puts the player. Complete is demanded because a path that
        // ends short of the ring has another status.
        Assert.Equal(PathStatus.Complete, NavigationMesh.Current.FindPath(Own.m_Instance.Position, ring, path, radius: 1.8f));
        // Triggers are left out because they don't stop a tank. The distance is measured from the
        // position of each collider to the centre of the ring.
        var inRing = Scenes.FindAll<Collider>().FindAll(one =>
            !one.IsTrigger && one.Object.Layer == GameLayers.Environment && Vector3.Distance(one.Position, ring) < 4);
        Assert.Empty(inRing);
    }

    /// <summary>The places are in the middle of the lake, whose ice is broken there, and in the canal.</summary>
    [Theory]
    [InlineData("THIN_ICE", 2, -5)]
    [InlineData("NIGHT_TRAIN", -24, 3)]
    public void A_player_who_is_lost_in_deep_water_comes_back_on_firm_ground(string level, float x, float z)
    {
        StartLevel(level, seed: 1);
        foreach (var ice in Scenes.FindAll<Ironvale.Content.Maps.Frostmere.ThinIce>())
        {
            // Only sheets within 8 units of the place are broken, measured on the map without the
            // height, so that the tank falls through there. Where a level has no such ice, the
            // loop does nothing.
            if (Vector2.Distance(new(ice.Position.X, ice.Position.Z), new(x, z)) < 8)
                ice.Object.Require<HealthCustom>().TakeDamage(1e6f, null, Weapon.TankShell);
        }
        Own.m_Instance.Position = new Vector3(x, 0.5f, z);
        // The death has to be awaited first. The tank still lives at this point, so waiting only
        // for IsAlive would be satisfied before it was ever lost.
        StepUntil(static () => !Own.IsAlive, 10);
        StepUntil(static () => Own.IsAlive, 10);
        // Being alive for a moment isn't enough. A tank that came back in deep water would have
        // these five seconds to be lost again.
        GameLoop.StepFor(5);
        Assert.True(Own.IsAlive, $"{Own.m_Instance.Position:0.0}");
    }

    /// <summary>The places are in the gorge beside the bridge, and in the ring at the mill.</summary>
    [Theory]
    [InlineData("RUNAWAY_ORE", -12, 8)]
    [InlineData("HARVEST_ROAD", 36, 24)]
    public void A_player_who_is_destroyed_in_a_gorge_or_beside_the_goal_comes_back_on_the_way_there(
        string level, float x, float z)
    {
        StartLevel(level, seed: 1);
        // The height of the start serves as the measure of firm ground further down.
        var start = Own.m_Instance.Position;
        Stages.ForEach(static one => one.Object.Active = false);
        Own.m_Instance.Position = new Vector3(x, level == "RUNAWAY_ORE" ? -1.5f : 5, z);
        Kill(Own, null);
        // The last stage begins only after the tank is destroyed, so that the tank doesn't stand
        // in an active ring while it still lives. The ring is there, however, when the place to
        // come back to is chosen.
        Stages[^1].Object.Active = true;
        StepUntil(static () => Own.IsAlive, 10);
        var place = Own.m_Instance.Position;
        // With a start at height 0, the place must be above -1.5, which is the height at which the
        // tank was put into the gorge.
        Assert.True(place.Y > start.Y - 1.5f, $"{place:0.0}");
        // Zones on the layer of the vehicles don't count. The others must be at least 15 units
        // away, or the player would come back next to the goal.
        Assert.DoesNotContain(Scenes.FindAll<TargetZone>(), zone => zone.Object.Layer != GameLayers.Vehicles
            && Vector3.Distance(zone.Position, place) < 15);
        GameLoop.StepFor(3);
        // Three seconds later the level must still be running, so coming back hasn't counted as
        // reaching the goal.
        Assert.False(GameManager.Instance!.rulesProcessor!.MatchOver);
    }

    [Fact]
    public void A_player_who_is_destroyed_among_soldiers_comes_back_away_from_them()
    {
        StartLevel("HARVEST_ROAD", seed: 1);
        var soldiers = Soldier.s_Soldiers.FindAll(static one => one.Object.ActiveInTree);
        var place = soldiers[0].Position;
        // The tank is destroyed exactly where a soldier stands, so coming back on the same spot
        // would fail the check of 10 units.
        Own.m_Instance.Position = place;
        Kill(Own, null);
        StepUntil(static () => Own.IsAlive, 10);
        // Filtered again, because soldiers may have been switched off since the list was made.
        Assert.All(soldiers.Where(static one => one.Object.ActiveInTree), static one =>
            Assert.True(Vector3.Distance(one.Position, Own.m_Instance.Position) > 10));
    }

    /// <summary>The player has been on the shore, and was on the ice last.</summary>
    [Theory]
    [InlineData("nothing", true)]
    [InlineData("an enemy sees the ice", false)]
    [InlineData("the doctor's lorry stands there", false)]
    [InlineData("the ice breaks", false)]
    public void A_destroyed_player_comes_back_to_the_last_place_unless_it_is_not_safe_any_more(string change, bool isOnIce)
    {
        StartLevel("THIN_ICE", seed: 1);
        new SceneObject("Peace").Add<Peace>();
        // ToList fixes the result before the enemies are switched off. The query would otherwise
        // run again at each use, and one of the cases below has to find an enemy to bring back.
        var enemies = GameManager.s_EntityInPlay.Where(static one => GameManager.AreEnemies(one, Own.m_Instance)).ToList();
        enemies.ForEach(static enemy => enemy.Active = false);
        // The order matters: the ice comes second and is therefore the last place, while the shore
        // is the one to fall back on.
        var (shore, ice) = (FrostLand.Land.On(6, -53), new Vector3(2, IceField.Level, -5));
        foreach (var place in (Vector3[])[shore, ice])
        {
            Own.m_Instance.Position = place;
            GameLoop.StepFor(1.5);
        }
        Kill(Own, null);
        // The change happens when the player is already destroyed. A place that was settled at the
        // moment of death would still be the ice, and the last three cases would fail.
        GameLoop.StepFor(0.5);
        if (change == "an enemy sees the ice")
        {
            // The enemy was switched off above, so it is moved first and then switched on, 20
            // units from the ice.
            var enemy = enemies.First(static one => one.Get<LandVehicle>() is not null);
            enemy.Position = ice + Vector3.UnitZ * 20;
            enemy.Active = true;
        }
        if (change == "the doctor's lorry stands there")
        {
            // Single also demands that the level has exactly one vehicle of this type.
            Scenes.FindAll<LandVehicle>().Single(static one => one.m_VehicleType == VehicleType.Transport).Position = ice;
        }
        if (change == "the ice breaks")
        {
            foreach (var sheet in Scenes.FindAll<Ironvale.Content.Maps.Frostmere.ThinIce>())
                sheet.Object.Require<HealthCustom>().TakeDamage(1e6f, null, Weapon.TankShell);
        }
        StepUntil(static () => Own.IsAlive, 10);
        // The shore is expected as soon as the ice is ruled out. The tank may stand up to 3 units
        // from the exact place.
        Assert.InRange(Vector3.Distance(Own.m_Instance.Position, isOnIce ? ice : shore), 0, 3);
    }

    [Fact]
    public void A_player_who_hits_a_shielded_boss_reads_what_has_to_be_done_first_until_the_shield_is_gone()
    {
        StartLevel("FERRYMAN", seed: 1);
        GameLoop.StepFor(5);
        // The hit comes from the player's own tank, and it is what brings up the note.
        Scenes.FindFirst<StageShield>()!.Object.Require<HealthCustom>().TakeDamage(5, Own.m_Instance, Weapon.TankShell);
        GameLoop.StepFor(0.1);
        // Compares the English wording, so a change to that text or to the task of the first stage
        // has to be made here too. Single also rules out a second note.
        Assert.Equal("First: Beat the soldiers on the shore", Assert.Single(Scenes.FindAll<FloatingSign>()).m_Note?.Text);
        Stages.ForEach(static one => one.Object.Active = false);
        Stages[^1].Object.Active = true;
        GameLoop.StepFor(0.1);
        Assert.Empty(Scenes.FindAll<FloatingSign>());
    }

    [Fact]
    public void The_note_at_a_shielded_boss_is_complete_at_the_edge_of_the_screen()
    {
        StartLevel("FERRYMAN", seed: 1);
        GameLoop.StepFor(5);
        Stages[0].Object.Active = false;
        Stages[1].Object.Active = true;
        var boss = Scenes.FindFirst<StageShield>()!;
        // The note is brought up only after the camera has moved, so that it has to find its place
        // at the edge from the beginning.
        var camera = Camera.Main!;
        // The camera moves until the boss is just beyond the left edge.
        GameManager.Instance!.m_CameraControl!.Enabled = false;
        // The camera control is off from here on, so it can't move the rig back while the boss is
        // held outside the picture.
        var rig = GameManager.Instance.m_CameraControl.Object;
        // The distance to the left edge plus 20, so that the boss ends 20 pixels outside.
        var pixels = camera.WorldToScreen(boss.Position).X + 20;
        // Turns pixels into units of the world: the window's height shows twice HalfHeight. With a
        // HalfHeight of 10 and a window 1000 pixels high, 500 pixels are 500 * 2 * 10 / 1000 = 10
        // units.
        rig.Position += camera.Object.Right * (pixels * 2 * camera.HalfHeight / Window.Height);
        boss.Object.Require<HealthCustom>().TakeDamage(5, Own.m_Instance, Weapon.TankShell);
        GameLoop.StepFor(0.5);
        var sign = Assert.Single(Scenes.FindAll<FloatingSign>());
        var area = sign.m_Note!.Rect.ScreenArea;
        Assert.InRange(area.X, -1, 100);
        // The note must keep the width that its text needs, less one pixel for rounding. Staying
        // on the screen by being squeezed would not do.
        Assert.True(area.Width > sign.m_Note.Measure().X - 1);
    }

    [Fact]
    public void A_player_reads_at_the_last_stage_how_many_enemies_a_star_needs()
    {
        StartLevel("HARVEST_ROAD", seed: 1);
        GameLoop.StepFor(5);
        // The toast is looked up by its whole text, so the number is part of the check: a level
        // that asked for 21 enemies would fail.
        var message = Strings.GetValue("Campaign.StarLeftOutside", 22);
        Assert.False(WindowsManager.ExistToast(message));
        Stages.ForEach(static one => one.Object.Active = false);
        Stages[^1].Object.Active = true;
        GameLoop.StepFor(0.5);
        Assert.True(WindowsManager.ExistToast(message));
    }

    /// <summary>The edge of the pier stops shots at a player who stands in the water close to it.</summary>
    [Fact]
    public void The_ferryman_drives_on_his_pier_until_he_can_hit_a_player_below()
    {
        StartLevel("FERRYMAN", seed: 1);
        var boss = Scenes.FindFirst<StageShield>()!.Object;
        Stages.ForEach(static one => one.Object.Active = false);
        Stages[^1].Object.Active = true;
        // Enough health to outlast 40 seconds of fire, so that the tank isn't destroyed and
        // brought back elsewhere during the test.
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        var isHit = false;
        // Once true, this stays true, and hits by anyone but the boss don't count.
        Own.m_Health.onTakeDamage += (_, by, _) => isHit |= by == boss;
        for (var second = 0; second < 40; second++)
        {
            // Put back every second, so that neither water nor hits can carry the tank away from
            // the place below the pier.
            Own.m_Instance.Position = new Vector3(-22, -1.1f, -20);
            GameLoop.StepFor(1);
            // At a corner of the pier, the tank sometimes tilts upwards for a moment.
            Assert.InRange(boss.Position.Y, 0.4f, 1.5f);
        }
        Assert.True(isHit);
    }

    [Fact]
    public void No_arrow_leads_away_from_an_enemy_who_stands_before_the_player()
    {
        StartLevel("FIRST_LIGHT", seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        StepUntil(static () => Scenes.FindFirst<ArrowGo>() is not null, 10);
        var raider = MissionMark.Approach.Goal!;
        // Taken before the tank moves, so that it ends on its own side of the raider, 8 units
        // away.
        var toPlayer = Vector3.Normalize(Own.m_Instance.Position - raider.Position);
        Own.m_Instance.Position = raider.Position + toPlayer * 8;
        GameLoop.StepFor(0.5);
        Assert.Null(Scenes.FindFirst<ArrowGo>());
    }

    [Fact]
    public void A_player_who_falls_beside_the_bridge_gets_out_by_following_the_arrows()
    {
        StartLevel("RUNAWAY_ORE", seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        Stages.ForEach(static one => one.Object.Active = false);
        Stages[^1].Object.Active = true;
        Own.m_Instance.Position = new Vector3(-28, 1.5f, -4);
        GameLoop.StepFor(8);
        Own.m_Instance.Position = new Vector3(-12, -1.5f, 8);
        StepUntil(static () => Scenes.FindFirst<ArrowGo>() is not null, 3);
        // The condition also does the driving: each time it is asked, it moves the tank 0.1 units
        // towards a point 3 units ahead on the way. The wait ends when the tank has climbed from
        // -1.5 to above 0.5, so the way itself must lead out.
        StepUntil(
            static () =>
            {
                var ahead = MissionMark.Approach.Ahead(3);
                Own.m_Instance.Position += Vector3.Normalize(ahead - Own.m_Instance.Position) * 0.1f;
                return Own.m_Instance.Position.Y > 0.5f;
            },
            15);
    }

    [Fact]
    public void A_player_who_is_destroyed_by_a_mounted_gun_comes_back_out_of_its_fire()
    {
        StartLevel("FERRYMAN", seed: 1);
        // At the start of the level, enemies leave the player alone.
        Own.m_Instance.Position += Own.m_Instance.Forward * 12;
        // At least two soldiers must have taken their mounted guns before the tank goes into their
        // fire.
        StepUntil(static () => Soldier.s_Soldiers.Count(static one => one.inAttachedWeapon) > 1, 20);
        // Soldiers on foot would fire too, wherever the tank is.
        foreach (var soldier in Soldier.s_Soldiers.FindAll(static one => !one.inAttachedWeapon))
            soldier.Object.Active = false;
        Own.m_Instance.Position = new Vector3(4, Own.m_Instance.Position.Y, -32);
        // Lost health proves that the guns reach this place. Without that, coming back unharmed
        // would show nothing.
        StepUntil(static () => Own.m_Health!.currentHealth < Own.m_Health.startingHealth, 30);
        Kill(Own, null);
        StepUntil(static () => Own.IsAlive, 10);
        TouchControls();
        Assert.Equal(0, LossIn5Seconds());

        // Until then, enemies leave the player alone.
        static void TouchControls()
        {
            GameLoop.StepFor(0.5);
            InputFeed.Tap(Key.Up);
        }

        static float LossIn5Seconds()
        {
            GameLoop.StepFor(0.5);
            var health = Own.m_Health!;
            // The shield is counted with the health, because a hit that only wears down the shield
            // is still a hit.
            var before = health.currentHealth + health.shieldLevel;
            GameLoop.StepFor(5);
            return before - health.currentHealth - health.shieldLevel;
        }
    }

    [Fact]
    public void Nobody_fires_at_a_player_who_reads_the_task_before_driving_off()
    {
        StartLevel("WHITE_WOLF", seed: 1);
        GameLoop.StepFor(12);
        Assert.Equal(Own.m_Health!.startingHealth, Own.m_Health.currentHealth);
        // The first key ends the quiet time. The loss of health that follows shows that enemies
        // were able to fire all along and only waited.
        InputFeed.Tap(Key.Up);
        StepUntil(static () => Own.m_Health!.currentHealth < Own.m_Health.startingHealth, 30);
    }

    [Fact]
    public void The_guards_of_a_stage_come_one_after_the_other_however_fast_the_player_beats_them()
    {
        StartLevel("FERRYMAN", seed: 1);
        new SceneObject("Peace").Add<Peace>();
        Stages[0].Object.Active = false;
        Stages[1].Object.Active = true;
        // Each turn waits 8 seconds, expects exactly one marked target and destroys it at once.
        // Guards who came together would give several marks, and a guard who failed to follow
        // would give none.
        for (var guard = 0; guard < 3; guard++)
        {
            GameLoop.StepFor(8);
            var target = Assert.Single(MissionMark.s_List).Target!;
            target.TakeDamage(1e6f, Own.m_Instance, Weapon.TankShell);
        }
    }

    [Fact]
    public void The_display_shows_how_far_a_lorry_has_to_drive_and_warns_before_it_gets_away()
    {
        StartLevel("RUNAWAY_ORE", seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        var left = Scenes.FindFirst<UIMission>()!.m_WayLeft;
        GameLoop.StepFor(1);
        // The way left is hidden until the stage with the lorry begins.
        Assert.False(left.Object.ActiveInTree);
        Stages.ForEach(static one => one.Object.Active = false);
        Stages[2].Object.Active = true;
        GameLoop.StepFor(2);
        var before = Metres();
        GameLoop.StepFor(20);
        // In 20 seconds the lorry must cover 30 to 55 metres, which is 1.5 to 2.75 metres per
        // second.
        Assert.InRange(before - Metres(), 30, 55);
        var warning = Strings.GetValue("Campaign.NearlyGone");
        Assert.False(WindowsManager.ExistToast(warning));
        StepUntil(() => WindowsManager.ExistToast(warning), 120);
        Assert.False(GameManager.Instance!.rulesProcessor!.MatchOver);
        // The warning must leave the player time to act: the level may end no sooner than 10 and
        // no later than 40 seconds after it.
        var warned = Clock.GameTime;
        StepUntil(static () => GameManager.Instance!.rulesProcessor!.MatchOver, 60);
        Assert.InRange(Clock.GameTime - warned, 10, 40);

        // Takes the last word but one as the number, so a text that ends in "120 m" gives 120. It
        // fails if the number and the unit are no longer separated by a space.
        int Metres() => int.Parse(left.Text.Split(' ')[^2]);
    }

    [Fact]
    public void The_tasks_make_way_for_a_mouse_that_points_at_a_ring()
    {
        StartLevel("HARVEST_ROAD", seed: 1);
        var plate = Scenes.FindFirst<UIMission>()!.m_Plate;
        StepUntil(() => plate.Object.Require<UiGroup>().Alpha == 1, 20);
        // A ring made for the test, so that it can lie exactly behind the plate, wherever the
        // level has its own.
        var ring = new SceneObject("Ring").Add(new LeadingSign { m_Radius = 3 });
        var camera = Camera.Main!;
        // The distance of the plate's centre from the middle of the window, turned from pixels
        // into units of the world. With a HalfHeight of 10 and a height of 1000 pixels, 250 pixels
        // become 5 units.
        var metres = (plate.ScreenArea.Centre - new Vector2(Window.Width, Window.Height) / 2) * 2 * camera.HalfHeight
            / Window.Height;
        ring.Position = camera.Position + camera.Object.Right * metres.X + camera.Object.Up * metres.Y;
        InputFeed.MoveMouse(plate.ScreenArea.Centre);
        GameLoop.StepFor(0.5);
        Assert.InRange(plate.Object.Require<FadesOverTank>().Opacity, 0, 0.3f);
    }

    [Fact]
    public void The_tasks_shrink_to_one_line_until_something_changes_or_the_mouse_rests_on_them()
    {
        StartLevel("FERRYMAN", seed: 1);
        new SceneObject("Peace").Add<Peace>();
        var display = Scenes.FindFirst<UIMission>()!;
        var plate = display.m_Plate;
        StepUntil(() => plate.Object.Require<UiGroup>().Alpha == 1, 20);
        var whole = plate.Size;
        AssertWhole(true);
        // Nothing changes for seven seconds, which is long enough for the tasks to fold.
        GameLoop.StepFor(7);
        AssertWhole(false);
        Assert.True(plate.Height < whole.Y / 2 && plate.Width < whole.X, $"{plate.Size} instead of {whole}");
        Assert.Equal(display.m_Task.Text, display.m_BriefTask.Text);

        InputFeed.MoveMouse(plate.ScreenArea.Centre);
        // A mouse that only passes over must not unfold them: 0.3 seconds are too short, and one
        // second in all is enough.
        GameLoop.StepFor(0.3);
        AssertWhole(false);
        GameLoop.StepFor(0.7);
        AssertWhole(true);
        InputFeed.MoveMouse(default);
        GameLoop.StepFor(0.5);
        AssertWhole(false);

        // The next stage has another task.
        var stages = GameManager.Instance!.Object.Require<AssingObjetiveArea>().objetiveAreas;
        stages[0].Object.Active = false;
        stages[1].Object.Active = true;
        GameLoop.StepFor(0.5);
        AssertWhole(true);

        // An enemy behind the tasks makes them shrink sooner.
        var ray = Camera.Main!.ScreenToRay(plate.ScreenArea.Centre);
        // Finds the point on the ground that lies behind the centre of the plate as the camera
        // sees it.
        Assert.True(Probe.Ray(ray.Origin, ray.Direction, 200, 1 << GameLayers.Ground, out var ground));
        var enemy = new SceneObject("Enemy") { Layer = GameLayers.Terrorist, Position = ground.Point };
        enemy.Add<HealthCustom>();
        // The enemy is entered in the list by hand, and taken out again below so that it doesn't
        // stay there after its use.
        GameManager.s_EntityGame.Add(enemy);
        // Three seconds, against the seven that were allowed above without an enemy.
        GameLoop.StepFor(3);
        GameManager.s_EntityGame.Remove(enemy);
        AssertWhole(false);

        // Exactly one of the two forms may be visible, and fully so. A state halfway through the
        // fading fails in either case.
        void AssertWhole(bool isWhole) => Assert.Equal(
            isWhole ? (1, 0) : (0, 1), (display.m_Folding.m_Whole.Alpha, display.m_Folding.m_Brief.Alpha));
    }

    [Fact]
    public void The_plate_with_the_tasks_fits_its_texts_in_the_frame_in_which_they_change()
    {
        StartLevel("FERRYMAN", seed: 1);
        var display = Scenes.FindFirst<UIMission>()!;
        var (text, width) = (display.m_Goal.Text, display.m_Plate.Width);
        Texts.Choose(Texts.Find("pt")!);
        // Stops at the first step that shows the new text, so the sizes below are those of the
        // same frame. A plate that followed one frame later would fail.
        StepUntil(() => display.m_Goal.Text != text, 1);
        Assert.NotEqual(width, display.m_Plate.Width);
        Assert.Equal(display.m_Folding.m_Whole.Object.Require<UiRect>().Size, display.m_Plate.Size);
    }

    [Fact]
    public void Tasks_and_arrows_appear_when_the_opening_has_led_the_camera_to_the_player()
    {
        StartLevel("FERRYMAN", seed: 1);
        var plate = Scenes.FindFirst<UIMission>()!.m_Plate.Object.Require<UiGroup>();
        GameLoop.StepFor(1);
        // After one second the opening still runs, so neither may show. Both must be there after
        // 4.5 seconds.
        Assert.Equal((0, null), (plate.Alpha, Scenes.FindFirst<ArrowGo>()));
        GameLoop.StepFor(3.5);
        Assert.Equal(1, plate.Alpha);
        Assert.NotNull(Scenes.FindFirst<ArrowGo>());
    }

    [Fact]
    public void The_time_at_the_depot_only_runs_while_the_player_is_there()
    {
        StartLevel("DEPOT_NINE", seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        var depot = Own.m_Instance.Position;
        // If the first objective were of another type, this would be null and the first run would
        // fail when it reads the time.
        var goal = ((SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!).objectives[0] as TimedSuccess;
        Assert.Equal((2, false), RunFor2Seconds(depot));
        // The river bed below the bridge.
        Assert.Equal((0, true), RunFor2Seconds(new Vector3(-14, -1.5f, -1)));
        // Back at the depot, the clock must run again and the notice must be gone.
        Assert.Equal((2, false), RunFor2Seconds(depot));

        (int Seconds, bool IsTold) RunFor2Seconds(Vector3 place)
        {
            Own.m_Instance.Position = place;
            // Gives the level a moment to notice the new place, so that this change doesn't fall
            // into the measured two seconds.
            GameLoop.StepFor(0.2);
            var before = goal!.TimeLeft;
            GameLoop.StepFor(2);
            // Rounded to whole seconds, so that the length of a step doesn't matter: 1.98 counts
            // as 2.
            return (
                (int)MathF.Round(before - goal.TimeLeft), WindowsManager.ExistToast(Strings.GetValue("Campaign.ClockStands")));
        }
    }

    [Fact]
    public void The_next_vehicle_attacks_the_depot_when_the_last_one_falls_and_not_while_the_player_is_away()
    {
        StartLevel("DEPOT_NINE", seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        var depot = Own.m_Instance.Position;
        GameLoop.StepFor(1);
        for (var second = 0; second < 24; second++)
        {
            GameLoop.StepFor(1);
            Assert.Single(Attackers());
            // Stands after the check, so the first check is made with the player at the depot and
            // the following ones with him away.
            Own.m_Instance.Position = GulchLand.Land.On(40, -10);
        }
        Own.m_Instance.Position = depot;
        // The first turn destroys the attacker who was there already, so four turns show that
        // three others took his place, each within 1.5 seconds.
        for (var fallen = 0; fallen < 4; fallen++)
        {
            Assert.Single(Attackers()).Require<HealthCustom>().TakeDamage(1e6f, Own.m_Instance, Weapon.TankShell);
            GameLoop.StepFor(1.5);
        }

        // Leaves out the player's tank and wrecks, which may still be active objects although they
        // are dead.
        static List<SceneObject> Attackers() => GameManager.s_Vehicles.FindAll(static one =>
            one != Own.m_Instance && one.ActiveInTree && !one.Require<HealthCustom>().IsDeath());
    }

    [Fact]
    public void No_further_vehicle_attacks_the_depot_after_a_victory()
    {
        StartLevel("DEPOT_NINE", seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        var rules = (SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!;
        ((TimedSuccess)rules.objectives[0]).m_Timer = 5;
        // Begins the objective again after its timer was set to 5, so that the victory comes soon.
        rules.objectives[0].OnRoundStart();
        StepUntil(() => rules.MatchOver);
        GameLoop.StepFor(3);
        // The count includes the player's tank, so there is room for one attacker and none may be
        // added in the three seconds after the victory.
        Assert.Equal(2, Vehicles());

        static int Vehicles() => GameManager.s_Vehicles.Count(static one => one.ActiveInTree);
    }

    [Fact]
    public void Vehicles_that_come_to_the_same_post_at_once_do_not_appear_inside_each_other()
    {
        StartLevel("DEPOT_NINE", seed: 1);
        // A copy of what is in play before the guards are placed, by which Comers tells the new
        // vehicles from the level's own.
        var known = GameManager.s_EntityInPlay.ToHashSet();
        // All four get the same post and the same delay, so that they would appear in one spot if
        // nothing kept them apart.
        for (var i = 0; i < 4; i++)
            new Guard("boar", -32, 0, 0) { After = 0.5f }.Place(GulchLand.Land);
        StepUntil(() => Comers().Count == 4);
        foreach (var one in Comers())
        {
            // Each is compared with the other three, by the distance between their positions.
            Assert.All(Comers().Where(other => other != one), other =>
                Assert.True(Vector3.Distance(one.Position, other.Position) > 4, $"{one.Position:0.0} {other.Position:0.0}"));
        }

        List<SceneObject> Comers() => GameManager.s_Vehicles.FindAll(one =>
            one.ActiveInTree && !known.Contains(one) && one.Require<LandVehicle>().vehicleID == "boar");
    }
}
