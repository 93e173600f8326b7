namespace Varno.Game.Tests;

/// <summary>A battle with a small pad: a stick at the left, buttons at the right, and fingers that use them.</summary>
public abstract class PadFixture : EngineFixture
{
    private const string Layout = """
        <screen class="VirtualPadSystem">
          <box class="VirtualAnalogStick" x="100" y="800" w="200" h="200"><hit id="Radius"><box id="Stick" at="center" w="80" h="80"/></hit></box>
          <box class="VirtualButton" KeyMapping="SHOOT" AllowSlide="true" x="1600" y="800" w="200" h="200"><hit/></box>
          <box class="VirtualButton" KeyMapping="JUMP" AllowSlide="true" x="1300" y="800" w="200" h="200"><hit/></box>
          <box class="VirtualButton" KeyMapping="SKILL0" AllowAnalog="true" AnalogID="SUB0" x="1300" y="500" w="200" h="200">
            <hit/>
            <label name="BulletText"/><label name="MaskText"/>
            <image name="Progress" Kind="Filled"/><image name="Mask" Kind="Filled"/><image name="BanMask"/>
            <image name="Radius" at="center" w="90" h="90"/><image name="Stick" at="center" w="30" h="30"/>
          </box>
        </screen>
        """;

    protected static readonly Vector2 OnStick = new(200, 180), OnShoot = new(1700, 180), OnJump = new(1400, 180), OnSkill = new(1400, 480),
        OnNothing = new(900, 600);

    protected PadFixture()
    {
        Layouts.Add("VirtualPadSystem1.layout", Layout);
        Input.LoadVirtualPad(1, false, null);
        Frames(15);                                            // screens block touches for a moment when they come
    }

    protected static InputManager Input => InputManager.Instance;
    protected static InputStorage Storage => InputStorage.Instance;
    protected static string Me => GameServerService.Instance.PlayerIdentify;
    protected static VirtualButton Button(ButtonId id) => Input.GetVirtualButton(id)!;

    protected static void Touch(Vector2 at, bool down = true, int finger = 0)
    {
        Pointers.Feed(finger, at, down);
        Frames();
    }

    protected static void Key(string name, bool down = true)
    {
        Keyboard.Feed(name, down);
        Frames();
    }

    /// <summary>One tick of the battle, and what it makes of a button.</summary>
    protected static ButtonStatus Tick(ButtonId id)
    {
        Input.ManualUpdate();
        return Storage.GetButtonStatus(Me, id);
    }
}
