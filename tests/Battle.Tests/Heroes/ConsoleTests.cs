using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Battle.Tests;

/// <summary>The hero of this device's player, with a pad and real keys.</summary>
public class ConsoleTests : HeroFixture
{
    private readonly VarnoConsoleCharacter _hero;
    private readonly Sprite _gun = new(), _blade = new(), _spell = new();

    public ConsoleTests()
    {
        string buttons = string.Concat(new[] { "SHOOT", "JUMP", "DASH", "SKILL0", "SKILL1", "SELECT", "FS_SKILL", "CHIP_SWITCH" }.Select((name, i) => $"""
            <box class="VirtualButton" KeyMapping="{name}" AllowAnalog="true" AnalogID="SUB0" x="{200 * i}" y="800" w="100" h="100">
              <hit/><image name="Icon"/><label name="BulletText"/>
            </box>
            """));
        Layouts.Add("VirtualPadSystem1.layout", $"""
            <screen class="VirtualPadSystem">
              <box class="VirtualAnalogStick" x="100" y="100" w="200" h="200"><hit id="Radius"><box id="Stick" at="center" w="80" h="80"/></hit></box>
              {buttons}
            </screen>
            """);
        InputManager.Instance.LoadVirtualPad(1, false, null);
        Frames(15);
        _hero = Make<VarnoConsoleCharacter>(before: h =>
        {
            h.PlayerWeapons = [Slot(WeaponType.Buster, _gun), Slot(WeaponType.Melee, _blade)];
            h.PlayerSkills = [new() { Icon = _spell }, new()];
        });
        Until(() => !_hero.LockInput);
        Ticks(3);
    }

    private static WeaponStruct Slot(WeaponType type, Sprite icon) =>
        new() { WeaponData = new() { n_ID = 1, n_TYPE = (int)type, n_SKILL = Skill }, Icon = icon, weaponStatus = new() };

    private static VirtualButton Button(ButtonId id) => InputManager.Instance.GetVirtualButton(id)!;

    [Fact]
    public void Keys_move_him_on_the_next_tick()
    {
        Keyboard.Feed("Right", true);
        Ticks();
        Assert.Equal(MainStatus.WALK, _hero.CurMainStatus);
        Keyboard.Feed("S", true);
        Ticks();
        Assert.Equal(MainStatus.JUMP, _hero.CurMainStatus);
    }

    [Fact]
    public void A_double_tap_dashes_until_it_is_let_go()
    {
        void Tap(int frames)
        {
            Keyboard.Feed("Right", true);
            Ticks(2);
            Keyboard.Feed("Right", false);
            Frames(frames);
        }

        Tap(12);
        Tap(3);
        Assert.False(_hero.Dashing);                                     // too slow
        Keyboard.Feed("Right", true);
        Ticks(2);
        Assert.Equal(MainStatus.DASH, _hero.CurMainStatus);
        Keyboard.Feed("Right", false);
        Ticks(2);
        Assert.Equal(MainStatus.IDLE, _hero.CurMainStatus);
    }

    [Fact]
    public void The_buttons_show_what_he_carries()
    {
        Assert.Equal([_gun, _blade, _spell], new[] { ButtonId.SHOOT, ButtonId.SELECT, ButtonId.SKILL0 }.Select(id => Button(id).GetIcon()));
        Assert.True(Button(ButtonId.SHOOT).AllowAnalog);
        Assert.False(Button(ButtonId.FS_SKILL).SceneObject.IsOn || Button(ButtonId.CHIP_SWITCH).SceneObject.IsOn);
        Assert.Equal("5/5", Button(ButtonId.SHOOT).BulletText);
    }

    [Fact]
    public void In_a_ride_they_show_what_it_carries()
    {
        // A step is open that will have closed when he gets out.
        _hero.ForceChangeSkillIcon(1, new Sprite());
        Fight.Now.Players.Add(_hero);
        RideArmorController ride = RideTests.Put<RideArmorController>("ride_bolla", 1, 0.5f);
        Until(() => _hero.UsingVehicle, within: 2);
        Ticks(30);                                                        // it wakes up first
        Assert.Equal("12/12", Button(ButtonId.SHOOT).BulletText);
        Keyboard.Feed("A", true);
        Ticks(4);
        Assert.Equal("11/12", Button(ButtonId.SHOOT).BulletText);
        // Also for whoever falls in there, and gets up.
        var fist = new Sprite();
        _hero.ForceChangeSkillIcon(1, fist);
        _hero.Hurt(new() { dmg = _hero.Hp });
        Assert.Equal(fist, Button(ButtonId.SKILL0).GetIcon());
        ride.UnRide(false);
        Ticks(2);
        Assert.Equal(_spell, Button(ButtonId.SKILL0).GetIcon());
    }

    [Fact]
    public void Other_settings_count_at_once()
    {
        VarnoPlayerLocalData.Instance.SaveData.Setting = new() { JumpClassic = 1 };
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_SETTING);
        Assert.Equal(1, _hero.PlayerSetting.JumpClassic);
    }
}
