/*
 * Drives a test lorry over flat land and checks what its LandVehicle does to the model, the dust,
 * the tracks and the engine sound. The constructor builds the land and the lorry and lets it
 * settle, so each test starts with a vehicle at rest on the ground. The tests then set the inputs
 * or lift the lorry, step the game, and read wheels, trails and audio source.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Effects;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Combat.Vehicles;

/// <summary>Wheels, dust, tracks and engine sounds of a vehicle that drives.</summary>
public class RollingTests : DrivingWorld
{
    /// <summary>
    /// Both clips are silent; they are two objects only so that the tests can tell which one the
    /// vehicle has chosen.
    /// </summary>
    private static readonly AudioClip Idling = new("idling", 1, static () => Wave.Silence(1));
    private static readonly AudioClip Driving = new("driving", 1, static () => Wave.Silence(1));

    private static readonly Template Model = new("test lorry", static model =>
    {
        model.Add(new BoxCollider { Centre = new(0, 0.5f, 0), Size = new(2, 1, 4) });
        // Makes an empty child of the model; wheels and dust trails need no shape of their own
        // here.
        SceneObject Part(string name) => new(name, model);
        model.Add(new LandVehicleRender
        {
            frontLeftTire = Part("left"),
            frontRightTire = Part("right"),
            rightDustTrail = Part("right dust"),
            leftDustTrail = Part("left dust"),
        });
    });

    private readonly LandVehicle lorry;

    public RollingTests()
    {
        Land();
        lorry = Place(new Vector3(0, 0.05f, 0), setUp: static lorry =>
        {
            lorry.m_PrefabRender = Model;
            lorry.m_MovementAudio = lorry.Object.Add(new AudioSource { Clip = Idling });
            lorry.m_EngineIdling = Idling;
            lorry.m_EngineDriving = Driving;
        });
        // The dust is set up after the lorry has been placed, and the steps that follow let it
        // drop the last 5 centimetres.
        lorry.SetupDustTrail(TerrainDust.Grass);
        GameLoop.StepFor(0.3);
    }

    /// <summary>
    /// The expected side is the sign of throttle times turn: in reverse, with throttle -1 and turn
    /// 1, the wheels point to -1.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1)]
    [InlineData(1, -1, -1)]
    [InlineData(-1, 1, -1)]
    [InlineData(1, 0, 0)]
    public void Front_wheels_point_where_the_vehicle_really_goes(float throttle, float turn, int side)
    {
        lorry.m_MovementInputValue = throttle;
        lorry.m_TurnInputValue = turn;
        GameLoop.StepFor(1);
        var steer = Numbers.AngleBetween(0, Rotations.ToEuler(lorry.render!.frontLeftTire!.LocalRotation).Y);
        // Rounding to whole degrees makes a tiny leftover angle count as straight ahead, which the
        // case without a turn needs.
        Assert.Equal(side, Math.Sign(MathF.Round(steer)));
        Assert.InRange(MathF.Abs(steer), 0, 60);
        Assert.Equal(0, Rotations.Angle(lorry.render.frontLeftTire.Rotation, lorry.render.frontRightTire!.Rotation), 0.1f);
    }

    [Fact]
    public void A_vehicle_raises_dust_and_leaves_tracks_only_on_the_ground()
    {
        var track = lorry.Object.GetInTree<Trail>(includeInactive: true)!;
        lorry.Position += Vector3.UnitY * 3;
        GameLoop.StepFor(0.3);
        Assert.False(lorry.m_IsGrounded);
        // The second longer gives the lorry time to come down from 3 metres, after which dust and
        // a track time of 2 are back.
        GameLoop.StepFor(1);
        Assert.Equal((true, 2), (lorry.m_refRightDustTrail!.IsPlaying, track.Time));
        // From 20 metres up it is still falling after half a second, so the track must be switched
        // off.
        lorry.Position += Vector3.UnitY * 20;
        GameLoop.StepFor(0.5);
        Assert.Equal(0, track.Time);
    }

    [Fact]
    public void The_engine_of_a_vehicle_roars_while_it_is_driven()
    {
        // Turning alone, without throttle, already counts as driving.
        lorry.m_TurnInputValue = 0.2f;
        GameLoop.Step();
        Assert.Equal((Driving, true), (lorry.m_MovementAudio!.Clip, lorry.m_MovementAudio.IsPlaying));
        lorry.m_TurnInputValue = 0;
        GameLoop.Step();
        Assert.Equal(Idling, lorry.m_MovementAudio.Clip);
    }

    [Fact]
    public void The_engine_of_a_destroyed_vehicle_is_silent()
    {
        lorry.m_TurnInputValue = 0.2f;
        GameLoop.Step();
        lorry.Disable();
        // In a working vehicle this change would switch to the idling clip; a disabled one must
        // not start any sound again.
        lorry.m_TurnInputValue = 0;
        GameLoop.Step();
        Assert.False(lorry.m_MovementAudio!.IsPlaying);
    }
}
