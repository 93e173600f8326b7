using static Varno.Game.Controls.VcSyncData;

namespace Varno.Battle;

/// <summary>Tells the room what the local player's hero does: each tick as its difference to the last one, his fall, and other settings.</summary>
internal sealed class RecordSender(VarnoCharacter hero)
{
    /// <summary>Each so manieth record is whole, for those who have missed some.</summary>
    private const int WholeEvery = 20, Whole = int.MaxValue;
    private enum Kind : byte { Tick = 1, Death, Setting }

    private readonly VcSyncData _now = new();
    private readonly InputInfo _last = new();
    private readonly MemoryStream _bytes = new();
    private BinaryWriter? _writer;

    private static string Me => GameServerService.Instance.PlayerIdentify;
    private static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;

    internal void SendTick()
    {
        if (!StageUpdate.gbIsNetGame || StageUpdate.bWaitReconnect || Room.bIsReConnect) return;
        if (!hero.IsLocalPlayer || hero.bIsNpcCpy || hero.sPlayerID != Me) return;
        TakeSnapshot();
        InputInfo now = InputStorage.Instance.GetInputInfo(hero.UserID);
        (now.ShootDir, now.UpdatePos, now.bLockInput, now.tVcSyncData) = (hero.ShootDirection, hero.Legs.LogicPosition.vec3, hero.bLockInputCtrl, _now);
        now.nRecordNO++;
        _last.MakeRuntimeDiff(now, out int input, out int snapshot);
        if (now.nRecordNO % WholeEvery == 0) input = snapshot = Whole;
        BinaryWriter writer = Begin(Kind.Tick, hero.sPlayerID);
        now.RecordByRuntimeDiff(writer, input, snapshot);
        CBSocketClient.Instance.SendProtocol(FlatBufferCBHelper.CreateRQBroadcastToRoomIncludeSelf(_bytes.ToArray()));
        now.CopyTo(_last);
    }

    private void TakeSnapshot()
    {
        for (int i = 0; i < 2; i++)
        {
            Take(hero.PlayerWeapons, i, (int)SlotTimer.Weapon1Charge, (int)Number.Weapon1Magazine);
            Take(hero.PlayerSkills, i, (int)SlotTimer.Skill1Charge, (int)Number.Skill1Magazine);
        }
        (_now.Numbers[(int)Number.CurrentWeapon], _now.Numbers[(int)Number.Measure]) = (hero.WeaponCurrent, hero.selfBuffManager.nMeasureNow);
        _now.sTargetID = (hero.IAimTargetLogicUpdate as StageObjBase)?.sNetSerialID ?? "";
        _now.listPerBuff = hero.selfBuffManager.listBuffs;
    }

    private void Take(WeaponStruct[] slots, int i, int timer, int magazine)
    {
        if (i >= slots.Length) return;
        (_now.Timers[timer + 2 * i], _now.Timers[timer + 2 * i + 1]) = (slots[i].ChargeTimer, slots[i].LastUseTimer);
        _now.Numbers[magazine + i] = (int)slots[i].MagazineRemain;
    }

    private BinaryWriter Begin(Kind kind, string first)
    {
        _writer ??= new(_bytes);
        _bytes.SetLength(0);
        _writer.Write((byte)kind);
        _writer.WriteExString(first);
        return _writer;
    }

    /// <summary>All players read who fell, and by whom.</summary>
    internal void SendDeath(string killer)
    {
        Room.ShowPvpReport(killer, hero.sPlayerName, hero.sPlayerID);
        BinaryWriter writer = Begin(Kind.Death, hero.sPlayerID);
        writer.WriteExString(killer);
        writer.WriteExString(hero.sPlayerName);
        Broadcast();
    }

    internal void SendSetting()
    {
        Begin(Kind.Setting, hero.sPlayerID).WriteExString(JsonHelper.Serialize(hero.PlayerSetting));
        Broadcast();
    }

    private void Broadcast() => CBSocketClient.Instance.SendProtocol(FlatBufferCBHelper.CreateRQBroadcastBinaryToRoom(_bytes.ToArray()));
}
