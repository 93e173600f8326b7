using static Varno.Game.Controls.VcSyncData;

namespace Varno.Battle.Tests;

public class HeroRecordTests
{
    private static byte[] Written(VcSyncData data, int mask)
    {
        var stream = new MemoryStream();
        data.RecordByRuntimeDiff(new(stream), mask);
        return stream.ToArray();
    }

    [Fact]
    public void Nothing_new_is_five_bytes() => Assert.Equal([0, 0, 0, 2, 0], Written(new(), new VcSyncData().MakeRuntimeDiff(new())));

    [Fact]
    public void A_snapshot_travels_by_what_has_changed()
    {
        VcSyncData sent = new(), now = new(), known = new();
        now.Timers[(int)SlotTimer.Weapon2LastUse].SetTime(12.5f);
        now.Timers[(int)SlotTimer.Skill1Charge].TimerStart();
        (now.Numbers[(int)Number.Skill1Magazine], now.Numbers[(int)Number.Measure], now.sTargetID) = (7, -2, "moth 3");
        now.listPerBuff = [new PerBuff { nBuffID = 501, nStack = 2, fDuration = 3.25f, nOtherParam1 = 9, sPlayerID = "Ä" }];
        int mask = sent.MakeRuntimeDiff(now);
        Assert.Equal(8 | 16 | 4096 | 32768 | 0x100000 | 0x2000000, mask);
        known.CombineRuntimeDiff(new(new MemoryStream(Written(now, mask))));
        Assert.Equal(0x2000000, known.MakeRuntimeDiff(now));
        Assert.Equal((501, 2, 3.25f, 9, "Ä"), known.listPerBuff[0] is var b ? (b.nBuffID, b.nStack, b.fDuration, b.nOtherParam1, b.sPlayerID) : default);

        // Both sides forget the timers between two records, and keep the rest.
        sent.TakeOver(now);
        Assert.Equal(8 | 16 | 0x2000000, sent.MakeRuntimeDiff(now));
        known.TakeOver(known);
        Assert.Equal((0f, 7, "moth 3"), (known.Timers[3].GetTime(), known.Numbers[2], known.sTargetID));
        known.CombineRuntimeDiff(new(new MemoryStream(Written(now, int.MaxValue))));
        Assert.Equal(0x2000000, known.MakeRuntimeDiff(now));
        Assert.Throws<EndOfStreamException>(() => known.CombineRuntimeDiff(new(new MemoryStream(Written(now, mask)[..20]))));
    }
}
