/*
 * Checks the two kinds of singleton: a PersistentSingleton outlives its scene and drives out later
 * copies, while a plain Singleton ends with its object and makes room for a new one. Load runs the
 * Menu scene, whose Place builds a Music and a Speaker on one object, so that loading it twice
 * creates a rival to the surviving instance.
 */
namespace Ironvale.Tests.Foundation;

public class SingletonTests : World
{
    [Fact]
    public void A_manager_survives_the_next_scene_whose_own_copy_is_destroyed_with_all_its_components()
    {
        Scenes.Register("Menu", () => new Place());
        Load();
        var first = Music.Instance;
        Assert.True(Music.InstanceExists);
        Assert.Empty(Complaints);

        Load();
        Assert.Same(first, Music.Instance);
        Assert.Equal(
            ["<color=lightblue>Trying to create a second instance of " + typeof(Music).FullName + "</color>"], Complaints);
        // Inactive objects are searched too, so a copy that was only switched off would be found.
        // The Speaker shows that the whole object goes, not just the Music on it.
        Assert.Single(Scenes.FindAll<Music>(includeInactive: true));
        Assert.Single(Scenes.FindAll<Speaker>(includeInactive: true));
    }

    [Fact]
    public void A_plain_singleton_ends_with_its_scene_and_each_class_has_its_own_instance()
    {
        var radar = new SceneObject("radar").Add<Radar>();
        var music = new SceneObject("music").Add<Music>();
        Assert.Same(radar, Radar.Instance);
        Assert.Same(music, Music.Instance);

        radar.Object.Destroy();
        Assert.False(radar.ExistedAtItsEnd);
        Assert.Null(Radar.Instance);
        Assert.Same(new SceneObject("radar").Add<Radar>(), Radar.Instance);
        Assert.Empty(Complaints);
    }

    private static void Load()
    {
        Scenes.Load("Menu");
        GameLoop.StepFor(0.2);
    }

    private sealed class Place : Scene
    {
        protected override IEnumerable<float> Build()
        {
            var music = new SceneObject("music");
            music.Add<Music>();
            music.Add<Speaker>();
            yield return 1;
        }
    }

    private sealed class Music : PersistentSingleton<Music>;

    private sealed class Speaker : Component;

    private sealed class Radar : Singleton<Radar>
    {
        /// <summary>
        /// Starts as true, so the test can only read false if OnDisabled really ran and found the
        /// instance gone already.
        /// </summary>
        public bool ExistedAtItsEnd { get; private set; } = true;

        protected override void OnDisabled() => ExistedAtItsEnd = InstanceExists;
    }
}
