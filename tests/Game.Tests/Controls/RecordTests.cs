namespace Varno.Game.Tests;

public class RecordTests : EngineFixture
{
    [Theory]
    [InlineData("11111000", "PHHHHRNN", "01234000")]
    [InlineData("100101", "PRNPRP", "000000")]
    public void A_button_goes_through_its_states(string active, string states, string timers)
    {
        var record = new InputInfo();
        string seen = "", counted = "";
        foreach (char c in active)
        {
            record.Step(ButtonId.JUMP, c == '1');
            seen += ((ButtonStatus)record._buttonStatus[(int)ButtonId.JUMP]).ToString()[0];
            counted += record._pressTimer[(int)ButtonId.JUMP];
        }
        Assert.Equal((states, timers), (seen, counted));
    }

    [Fact]
    public void Differences_carry_what_changed_and_leave_the_rest()
    {
        var sent = new InputInfo();
        var now = new InputInfo { nRecordNO = 7, UpdatePos = new(1.5f, -2, 9), ShootDir = new(0, 0.5f, 1) };
        now.Step(ButtonId.JUMP, true);
        sent.MakeRuntimeDiff(now, out int mask, out int syncMask);
        Assert.Equal(0x1 | 0x80 | 0x100 | 0x400, mask & ~0x800);

        var stream = new MemoryStream();
        now.RecordByRuntimeDiff(new(stream), mask & ~0x800, syncMask);
        byte[] bytes = stream.ToArray();
        Assert.Equal(4 + 19 + 8 + 8 + 4, bytes.Length);
        Assert.Equal((1, 1500, -2000, 7), (bytes[4 + 6], BitConverter.ToInt32(bytes, 31), BitConverter.ToInt32(bytes, 35), BitConverter.ToInt32(bytes, 39)));

        var far = new InputInfo { TouchChainCount = 3, UpdatePos = new(0, 0, 4) };
        far.CombineRuntimeDiff(new(new MemoryStream(bytes)));
        Assert.Equal((3, 7, new Vector3(1.5f, -2, 4)), (far.TouchChainCount, far.nRecordNO, far.UpdatePos));
        Assert.Equal(now._buttonStatus, far._buttonStatus);
    }

    [Fact]
    public void A_full_record_arrives_whole()
    {
        var now = new InputInfo { nRecordNO = 20, TouchChainCount = 2, bLockInput = true, ShootDir = new(-1, 0.25f, 0), UpdatePos = new(3, 4, 0) };
        for (int i = 0; i < 3; i++) now.Step(ButtonId.JUMP, true);
        now._analogStickValue[(int)AnalogSticks.SUB4] = new(-300, 1000);
        var stream = new MemoryStream();
        now.RecordByRuntimeDiff(new(stream), int.MaxValue, int.MaxValue);
        stream.Position = 0;
        var far = new InputInfo();
        far.CombineRuntimeDiff(new(stream));
        Assert.Equal((now.nRecordNO, now.TouchChainCount, now.bLockInput, now.ShootDir, now.UpdatePos),
            (far.nRecordNO, far.TouchChainCount, far.bLockInput, far.ShootDir, far.UpdatePos));
        Assert.Equal(now._analogStickValue, far._analogStickValue);
        Assert.Equal(now._pressTimer, far._pressTimer);

        var copy = new InputInfo();
        now.CopyTo(copy);
        now._buttonStatus[5] = 1;
        Assert.Equal((0, 20), (copy._buttonStatus[5], copy.nRecordNO));
        Assert.NotNull(copy.tVcSyncData);
    }

    [Fact]
    public void The_storage_knows_its_players()
    {
        InputStorage storage = InputStorage.Instance;
        string me = GameServerService.Instance.PlayerIdentify;
        InputInfo mine = storage.GetInputInfo(me), hers = storage.GetInputInfo("her");
        hers.nRecordNO = 5;
        hers.Step(ButtonId.DASH, true);
        Assert.True(storage.IsHeld("her", ButtonId.DASH) && storage.IsAnyHeld("her") && !storage.IsAnyHeld("nobody"));
        Assert.Equal((false, true, true), (storage.CheckInputDataNO("her", 5), storage.CheckInputDataNO("her", 6), storage.CheckInputDataNO("nobody", 0)));
        hers.Step(ButtonId.DASH, false);
        Assert.Equal(ButtonStatus.RELEASED, storage.GetButtonStatus("her", ButtonId.DASH));

        storage.AddInputData("her");
        Assert.Equal((5, ButtonStatus.NONE), (storage.GetInputRecordNO("her"), storage.GetButtonStatus("her", ButtonId.DASH)));
        storage.ClearInputData();
        Assert.Equal(0, storage.GetInputRecordNO("her"));
        Assert.NotSame(mine, storage.GetInputInfo(me));

        storage.SetInputRecordNO(me, 3);
        storage.SetInputRecordNO("her", 3);
        storage.RemoveInputData(me);
        storage.RemoveInputData("her");
        Assert.Equal((3, 0), (storage.GetInputRecordNO(me), storage.GetInputRecordNO("her")));
    }
}
