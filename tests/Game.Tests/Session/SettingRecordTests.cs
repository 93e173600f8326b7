namespace Varno.Game.Tests;

public class SettingRecordTests : EngineFixture
{
    [Theory]
    [InlineData("maker ASUS_I001DA", true, 120)]
    [InlineData("ASUS_I003DD", true, 144)]
    [InlineData("asus_z01qd", false, 60)]
    [InlineData("Desktop", false, 60)]
    public void Fast_screens_are_known_by_their_device(string model, bool known, int rate) => Assert.Equal((known, rate), (DeviceHelper.IsROGPhone(model, out int found), found));

    [Fact]
    public void The_record_reads_back_what_saves_and_other_players_write()
    {
        var sent = new Setting(true) { WindowModeResolution = new(800, 450), UITrans = 0.3f, SettingNotify = { EP = false }, FriendPVPHostID = "7" };
        Setting read = JsonHelper.Deserialize<Setting>(JsonHelper.Serialize(sent))!;
        Assert.Equal((new Vector2(800, 450), 0.3f, false, "7"), (read.WindowModeResolution, read.UITrans, read.SettingNotify.EP, read.FriendPVPHostID));
        Assert.Equal(2, JsonHelper.Deserialize<Setting>("""{"AutoAim":0}""")!.scrEffect);
    }
}
