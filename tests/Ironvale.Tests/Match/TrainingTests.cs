using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Scenery;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Physics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Tutorial;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Match;

public class TrainingTests : MatchTest
{
    private static TutorialManager Lessons =>
        ((RulesProcessorTutorialMove)GameManager.Instance!.rulesProcessor!).tutorialManager!;

    private static UITutorial? Shown =>
        Scenes.Find("/TutorialUI")!.GetAllInTree<UITutorial>().SingleOrDefault(static step => step.Object.ActiveInTree);

    private static string Task => Shown!.Object.Find("Card/Lines/Task")!.Require<Label>().Text;

    public TrainingTests() : base(isNewcomer: true) { }

    /// <summary>The player uses the keys alone, and owns no vehicle.</summary>
    [Fact]
    public void A_player_who_follows_the_cards_is_through_in_three_minutes_and_keeps_the_own_equipment()
    {
        var player = PlayerDataManager.Instance!;
        var equipped = player.GetSlotsInUse().Select(static item => item.itemName).ToList();
        Assert.False(player.IsAnyTankUnlocked);
        // Without an account the game doesn't wait for a saved profile.
        StepUntil(static () => WindowsManager.Instance!.m_MenuTutorial!.IsShown, 2.5);
        Start();
        Assert.Equal(GameConsts.k_maxDurability, Own.m_PlayerIdentity!.durability);
        var begun = Clock.GameTime;
        var day = Camera.Main!.Lighting.Sun;
        var driver = new SceneObject("Driver").Add<KeyDriver>();

        DriveTo(Vector3.Zero);
        Finish("Drive");
        Finish("Fire", Key.Space);
        var enemy = GameManager.s_Tanks[1];
        Assert.True(Vector3.Distance(enemy.m_Instance.Position, Own.m_Instance.Position) >= 45);
        GameLoop.StepFor(0.5);
        Assert.True(HasFinder());
        DriveTo(enemy.m_Instance.Position);
        Assert.False(EnemyFinder.IsInPicture(enemy.m_Instance));
        Finish("Seek");
        Assert.True(EnemyFinder.IsInPicture(enemy.m_Instance));
        Finish("Mine", Key.B);
        // The card asks the player to drive over the mine only after the tank has left it, which arms the mine.
        var mine = Scenes.FindFirst<MineActivation>()!.Position;
        DriveTo(Vector3.Zero);
        StepUntil(static () => Task == Strings.GetValue("Training.OverMine"), 5);
        DriveTo(mine);
        StepUntil(static () => Shown?.Name == "Ammunition", 6);
        StepUntil(static () => Own.IsAlive);
        GameLoop.StepFor(1);
        // When the tank is back, the picture has its colours again, and the damage is visible until the ammunition box repairs
        // it.
        Assert.Equal(day, Camera.Main!.Lighting.Sun);
        Assert.True(Own.m_Health!.currentHealth < Own.m_Health.startingHealth);
        var box = Scenes.FindFirst<PeakupAmmoBox>()!.Position;
        Assert.Equal(box, Assert.Single(MissionMark.s_List).Position);
        DriveTo(box);
        Finish("Ammunition");
        Assert.Empty(MissionMark.s_List);
        Finish("Turret", Key.A, Key.W);
        Finish("Change", Key.Digit2);
        Assert.Equal(2, Weapons.CountSecondaryWeapons());
        InputFeed.Press(Key.B);
        GameLoop.StepFor(0.1);
        InputFeed.Release(Key.B);
        StepUntil(static () => Shown?.Name == "Beat", 6);
        // The gun has hit the enemy, but leaves most of its health to the player.
        GameLoop.StepFor(9);
        Assert.InRange(enemy.m_Health!.currentHealth / enemy.m_Health.startingHealth, 0.6f, 0.95f);
        // The coins fly to the player's tank even from the other end of the map, so that none is lost when the training ends.
        Own.m_Instance.Position = enemy.m_Instance.Position * new Vector3(-1, 1, -1);
        Kill(enemy, Own);
        GameLoop.StepFor(3);
        Assert.InRange(player.roundCurrency, 15, 48);
        GameLoop.StepFor(1);

        Assert.True(Lessons.IsEnd);
        Assert.InRange(Clock.GameTime - begun, 0, 180);
        Assert.Equal(equipped, player.GetSlotsInUse().Select(static item => item.itemName));
        StepUntil(static () => Message == Strings.GetValue("tutoMovStepEnd.msg"));
        foreach (var achievement in (string[])["Finish the training", "Take part in a battle or the training"])
        {
            StepUntil(() => WindowsManager.Instance!.m_NotificationPanel!.Object.GetAllInTree<InGameNotification>()
                .Any(row => row.GetNotificationText().EndsWith(achievement, StringComparison.Ordinal)), 2);
        }
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene, 20);
        GameLoop.StepFor(2);
        Assert.Contains(player.GetUnlockAchievements(), static one => one.ID == GameConsts.achievement_apprentice);
        // The tutorial in the menus continues where it stopped.
        Assert.Equal("Gift", WindowsManager.Instance!.m_MenuTutorial!.m_tutorialManager.Shown?.Name);
        Assert.Empty(Complaints);

        void DriveTo(Vector3 place) => driver.Place = new Vector2(place.X, place.Z);
    }

    [Fact]
    public void A_click_on_the_ground_fires_too()
    {
        Start();
        Lessons.Show(0, 1);
        Assert.Equal("Fire", Shown?.Name);
        InputFeed.MoveMouse(new Vector2(900, 500));
        InputFeed.Press(MouseButton.Left);
        GameLoop.StepFor(0.1);
        InputFeed.Release(MouseButton.Left);
        StepUntil(static () => Shown?.Name == "Seek", 6);
    }

    /// <summary>The player holds the mouse button until the turret has turned.</summary>
    [Fact]
    public void The_mouse_turns_the_turret_too_and_the_card_says_that_the_task_is_done()
    {
        Start();
        Lessons.Show(0, 1);
        GameLoop.StepFor(1);
        Lessons.Show(0, 6);
        Assert.Equal(("Turret", "Turn the turret"), (Shown?.Name, Task));
        GameLoop.StepFor(1);
        var seen = Camera.Main!.WorldToScreen(Own.m_Instance.Position + Own.m_Instance.Right * 15);
        InputFeed.MoveMouse(new Vector2(seen.X, seen.Y));
        InputFeed.Press(MouseButton.Left);
        StepUntil(static () => Task == "Well done!", 3);
        InputFeed.Release(MouseButton.Left);
        StepUntil(static () => Shown?.Name != "Turret", 4);
    }

    /// <summary>The lesson is tried from four spawn points.</summary>
    [Theory]
    [InlineData(Key.Up)]
    [InlineData(Key.Left)]
    [InlineData(Key.Down)]
    [InlineData(Key.Right)]
    public void One_arrow_key_is_enough_for_the_first_lesson(Key key)
    {
        Start();
        for (short place = 0; place < 4; place++)
        {
            Own.m_Instance.Position = SpawnManager.Instance!.GetSpawnPointTransformByIndex(place)!.Position;
            Lessons.Show(0, 0);
            InputFeed.Press(key);
            GameLoop.StepFor(4);
            InputFeed.Release(key);
            Assert.True(Shown?.Name == "Fire", $"{key} from place {place} leads only to {Own.m_Instance.Position}.");
        }
    }

    [Fact]
    public void A_destroyed_player_is_back_at_once_in_the_same_place_and_the_enemy_is_not()
    {
        Start();
        Lessons.MoveBy(2);
        var enemy = GameManager.s_Tanks[1];
        var place = Own.m_Instance.Position;
        Kill(Own, enemy);
        Kill(enemy, Own);
        GameLoop.StepFor(1);
        Assert.True(Own.IsAlive && Own.m_enabledMoviment);
        Assert.Equal(TankLibrary.GetTankDataForId(Own.m_LandVehicle!.vehicleID).health, Own.m_Health!.currentHealth, 0.1f);
        Assert.True(Vector3.Distance(place, Own.m_Instance.Position) < 1);
        GameLoop.StepFor(10);
        Assert.False(enemy.IsAlive);
        Assert.Equal(0, Own.m_Score);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Only_a_mine_ends_its_lesson_and_there_are_always_more()
    {
        Start();
        Lessons.MoveBy(3);
        GameLoop.StepFor(0.5);
        InputFeed.Press(Key.B);
        GameLoop.StepFor(0.1);
        InputFeed.Release(Key.B);
        StepUntil(static () => Shown?.Name == "OverMine", 3);
        Assert.Equal("Drive away from your mine", Task);
        Own.m_Instance.Position += Own.m_Instance.Forward * 6;
        GameLoop.StepFor(0.5);
        Assert.Equal("Drive over your mine", Task);
        // The mine is seen just above the lower edge of the screen, so no pointer leads to it.
        var camera = Camera.Main!;
        Scenes.FindFirst<CameraControl>()!.Enabled = false;
        var mine = Scenes.FindFirst<MineActivation>()!.Position;
        camera.Object.Position += mine - camera.ScreenToWorld(camera.WorldToScreen(mine) with { X = 640, Y = 35 });
        GameLoop.StepFor(0.1);
        Assert.Equal(35, camera.WorldToScreen(mine).Y, 1f);
        Assert.DoesNotContain(
            UIInfoGame.Instance!.listOffScreendIndicator.Skip(GameManager.s_Tanks.Count),
            static pointer => pointer is { Object.ActiveInTree: true });
        Own.m_Health!.TakeDamage(5, null, Weapon.TankShell);
        Weapons.SetItensCount(Weapon.TankMine, ArtefactType.TankMine, 0);
        GameLoop.StepFor(0.6);
        Assert.Equal("OverMine", Shown?.Name);
        Assert.True(Weapons.GetByTypeSecondaryWeapons(ArtefactType.TankMine).Count > 0);
        for (var blast = 0; blast < 2; blast++)
        {
            Own.m_Health.TakeDamage(5, null, Weapon.TankMine);
            Assert.Equal("Ammunition", Shown?.Name);
        }
    }

    [Fact]
    public void A_mine_that_hits_the_enemy_ends_the_lesson_and_one_that_hits_nothing_must_be_replaced()
    {
        Start();
        Lessons.MoveBy(2);
        var enemy = GameManager.s_Tanks[1];
        Own.m_Instance.SetPose(new Vector3(0, 0.5f, 10), Rotations.FromEuler(0, 90, 0));
        Lessons.MoveBy(1);
        LayMineAndLeave();
        var mine = Scenes.FindFirst<MineActivation>()!;
        mine.m_Explosion.ApplyHit(null, MaterialEfect.defaultMat);
        StepUntil(static () => Shown?.Name == "Mine", 1);
        Assert.Empty(MissionMark.s_List);

        LayMineAndLeave();
        enemy.m_Instance.Position = MineActivation.s_List.Find(static one => !one.m_Explosion.exploded)!.Position;
        StepUntil(static () => Task == "Well done!", 2);
        Assert.Empty(MissionMark.s_List);
        StepUntil(static () => Shown?.Name == "Ammunition", 3);

        void LayMineAndLeave()
        {
            GameLoop.StepFor(0.5);
            InputFeed.Press(Key.B);
            GameLoop.StepFor(0.1);
            InputFeed.Release(Key.B);
            StepUntil(static () => Shown?.Name == "OverMine", 3);
            Own.m_Instance.Position += Own.m_Instance.Forward * 12;
            StepUntil(static () => Task == "Drive over your mine", 2);
        }
    }

    [Fact]
    public void A_target_board_falls_when_it_is_hit_also_if_the_barrel_touches_it()
    {
        Start();
        GameLoop.StepFor(1);
        var boards = Scenes.FindAll<ImpactedEfect>().Where(static thing =>
            MathF.Abs(thing.Position.Z) is > 23 and < 27 && MathF.Abs(thing.Position.X) < 19).ToList();
        var away = 2.5f;
        foreach (var board in boards)
        {
            var side = MathF.Sign(board.Position.Z);
            Own.m_Instance.SetPose(
                board.Position - Vector3.UnitZ * (side * away), Rotations.FromEuler(0, side > 0 ? 0 : 180, 0));
            GameLoop.StepFor(0.4);
            Own.m_Shooting!.UpdateCanFire();
            Own.m_Shooting.ImediateFire();
            GameLoop.StepFor(3);
            Assert.False(ImpactedEfect.IsUpright(board.Object.Rotation), $"The board {away} m from the tank still stands.");
            away *= 1.15f;
        }
        Assert.Equal(12, boards.Count);
    }

    /// <summary>Both places are camps where logs lie, which could hide the box.</summary>
    [Theory]
    [InlineData(-42, -13)]
    [InlineData(42, 13)]
    public void The_box_to_fetch_stands_where_nothing_hides_it(float x, float z)
    {
        Start();
        Lessons.MoveBy(2);
        GameManager.s_Tanks[0].m_Instance.Position = new Vector3(x - 7, 0.5f, z);
        GameManager.s_Tanks[1].m_Instance.Position = new Vector3(x + 7, 0.5f, z);
        Lessons.MoveBy(3);
        var box = Scenes.FindFirst<PeakupAmmoBox>()!.Position + Vector3.UnitY;
        var things = Layers.Mask("Environment", "Destructible");
        Assert.InRange(Vector2.Distance(new(box.X, box.Z), new(x, z)), 2, 12);
        Assert.True(Probe.IsFree(box, new Vector3(2, 1, 2), Quaternion.Identity, things));
        Assert.False(Probe.IsBlocked(box, box - Camera.Main!.Object.Forward * 12, things));
    }

    /// <summary>The tanks stand one above the other on the screen. The numbers are their vertical positions in pixels.</summary>
    [Theory]
    [InlineData(80, 360)]
    [InlineData(360, 80)]
    [InlineData(640, 80)]
    [InlineData(80, 640)]
    public void The_card_leaves_both_tanks_in_sight(int own, int other)
    {
        Start();
        Lessons.MoveBy(2);
        Scenes.FindFirst<CameraControl>()!.Enabled = false;
        Lessons.MoveBy(1);
        foreach (var (tank, y) in ((TankManager, int)[])[(GameManager.s_Tanks[0], own), (GameManager.s_Tanks[1], other)])
        {
            tank.m_Instance.Require<Body>().IsKinematic = true;
            Put(tank, new Vector2(640, y));
        }
        GameLoop.StepFor(1);
        var card = Shown!.Object.Find("Card")!.Require<UiRect>().ScreenArea;
        Assert.All((int[])[own, other], y => Assert.False(card.Contains(new Vector2(640, y)), $"A tank at {y} is below {card}."));
        Assert.True(card is { X: > 0, Y: > 0, MaxX: < 1280, MaxY: < 720 }, $"{card}");
    }

    [Fact]
    public void A_player_who_reads_for_long_is_not_sent_away()
    {
        Start();
        GameLoop.StepFor(40);
        Assert.Equal(("Drive", ""), (Shown?.Name, Message));
    }

    [Fact]
    public void A_player_with_a_remote_skips_the_turret_because_nothing_on_the_remote_turns_it()
    {
        Start();
        var remote = new InputDevice("Remote") { Class = DeviceClass.Remote };
        InputFeed.Attach(remote);
        GameLoop.Step();
        MyInputManager.Instance!.AssingDeviceToPlayer(1, remote);
        InputFeed.Tap(remote, PadControl.Action1);
        Lessons.Show(0, 5);
        Assert.Equal("Ammunition", Shown?.Name);
        Lessons.Next();
        Assert.Equal("Change", Shown?.Name);
    }

    /// <summary>The gun is behind the player's tank, and the enemy in front of it.</summary>
    [Theory]
    [InlineData("Change")]
    [InlineData("Gun")]
    public void A_gun_set_up_behind_the_tank_fires_past_it_and_ends_its_lesson(string placedIn)
    {
        Start();
        Lessons.MoveBy(2);
        var enemy = GameManager.s_Tanks[1];
        Own.m_Instance.SetPose(new Vector3(0, 0.5f, 24), Rotations.FromEuler(0, 90, 0));
        enemy.m_Instance.Position = new Vector3(12, 0.5f, 24);
        while (Shown!.Name != placedIn)
            Lessons.Next();
        Weapons.SelectSecondaryWeapon(ArtefactType.MgStand);
        GameLoop.StepFor(0.5);
        var health = enemy.m_Health!.currentHealth;
        InputFeed.Press(Key.B);
        GameLoop.StepFor(0.1);
        InputFeed.Release(Key.B);
        StepUntil(static () => Shown?.Name == "Beat", 9);
        Assert.True(enemy.m_Health.currentHealth < health);
    }

    [Fact]
    public void A_gun_set_up_far_from_the_enemy_ends_its_lesson_too()
    {
        Start();
        Lessons.MoveBy(2);
        while (Shown!.Name != "Gun")
            Lessons.Next();
        GameManager.s_Tanks[1].m_Instance.Position = Own.m_Instance.Position * new Vector3(-1, 1, -1);
        GameLoop.StepFor(0.5);
        InputFeed.Press(Key.B);
        GameLoop.StepFor(0.1);
        InputFeed.Release(Key.B);
        StepUntil(static () => Shown?.Name == "Beat", 4);
        Assert.Equal(0, Weapons.GetItensCount());
    }

    [Fact]
    public void An_enemy_that_the_lessons_have_damaged_needs_no_more_hits_than_a_new_one()
    {
        Start();
        Lessons.MoveBy(2);
        var enemy = GameManager.s_Tanks[1].m_Health!;
        enemy.currentHealth = enemy.startingHealth / 5;
        while (Shown!.Name != "Beat")
            Lessons.Next();
        GameLoop.StepFor(0.5);
        Assert.InRange(enemy.currentHealth, 60, 90);
    }

    [Fact]
    public void A_player_who_has_already_destroyed_the_enemy_only_has_to_set_up_the_gun()
    {
        Start();
        Lessons.MoveBy(2);
        while (Shown!.Name != "Gun")
            Lessons.Next();
        Kill(GameManager.s_Tanks[1], Own);
        GameLoop.StepFor(3);
        Assert.Equal(("Gun", "Set up the sentry gun"), (Shown?.Name, Task));
        InputFeed.Press(Key.B);
        GameLoop.StepFor(0.1);
        InputFeed.Release(Key.B);
        StepUntil(static () => Lessons.IsEnd, 4);
    }

    [Fact]
    public void The_tank_drives_as_soon_as_the_first_card_is_visible()
    {
        WindowsManager.Instance!.m_MainPanel!.Object.Require<UIMainPanel>().Play();
        StepUntil(static () => Scenes.Find("/TutorialUI")?.Get<UiGroup>() is { Alpha: > 0 }, 20);
        var start = Own.m_Instance.Position;
        InputFeed.Press(Key.Up);
        GameLoop.StepFor(0.7);
        InputFeed.Release(Key.Up);
        Assert.True(Vector3.Distance(start, Own.m_Instance.Position) > 1);
    }

    [Fact]
    public void At_the_start_of_the_training_only_its_card_explains_the_controls()
    {
        WindowsManager.Instance!.m_MainPanel!.Object.Require<UIMainPanel>().Play();
        StepUntil(static () => Scenes.Find("/TutorialUI") is not null && Shown is not null, 20);
        Assert.True(HUDPanel.Instance!.m_FadingScreen.Object.ActiveInTree);
        Assert.Single(Scenes.FindAll<UIControlsHint>());
    }

    private void Start()
    {
        WindowsManager.Instance!.m_MainPanel!.Object.Require<UIMainPanel>().Play();
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing }, 20);
    }

    private static SecondaryWeapon Weapons => Own.m_PlayMove!.secondaryWeapon!;

    private static bool HasFinder() => ArtefactLibrary.GetAutoCreateInstancesSlot(Own.m_PlayMove!.NetId, pAutoCreate: false)
        ?.Exists(static one => one.artefactType == ArtefactType.SeekEnemy) == true;

    /// <summary>Checks that the given step is shown, and presses the keys in turn until it is over.</summary>
    private void Finish(string step, params Key[] keys)
    {
        if (keys.Length > 0)
            GameLoop.StepFor(0.5);
        Assert.Equal(step, Shown?.Name);
        for (var i = 0; Shown?.Name == step; i++)
        {
            Assert.True(i < 60, $"{step} doesn't end: {Own.m_Instance.Position}.");
            if (keys.Length > 0)
                InputFeed.Press(keys[i % keys.Length]);
            GameLoop.StepFor(0.5f);
            if (keys.Length > 0)
                InputFeed.Release(keys[i % keys.Length]);
            GameLoop.StepFor(0.1f);
        }
    }
}
