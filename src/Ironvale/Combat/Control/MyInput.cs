using Ironvale.Engine.Input;

namespace Ironvale.Combat.Control;

/// <summary>Keeps a vehicle's driver on the device that he uses, and shows the controls on the touch screen when he needs them.</summary>
public sealed partial class MyInput : Component
{
    public ActiveInputMethod activeInputMethod { get; private set; }

    /// <summary>Null on a vehicle that no player of this device drives.</summary>
    public PlayerInput? playerInput { get; private set; }

    public void configLocalPlayer(bool pIsLocalPlayer, int pPlayerControllerId) => throw new NotImplementedException();

    public void UpdateActiveinputMethod(InputDevice? device) => throw new NotImplementedException();

    public void MakeVisibleInvisibleTouchBtns() => throw new NotImplementedException();

    public void MakeInvisibleTouchBtns() => throw new NotImplementedException();
}
