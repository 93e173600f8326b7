namespace Varno.Game.Controls;

/// <summary>The parts of an input record that a difference may carry.</summary>
[Flags]
public enum RuntimeSyncInputData : ushort
{
    RUNTIME_BUTTON_STATUS = 0x1,
    RUNTIME_PRESSTIMER = 0x8,
    RUNTIME_ANALOGSTICK_VALUE = 0x10,
    RUNTIME_ANALOGSTICK_VALUE_PREV = 0x20,
    RUNTIME_TOUCHCHAIN_COUNT = 0x40,
    RUNTIME_SHOOT_DIR = 0x80,
    RUNTIME_UPDATE_POS = 0x100,
    RUNTIME_LOCK_INPUT = 0x200,
    RUNTIME_RECORD_NO = 0x400,
    RUNTIME_VCSYNCDATA = 0x800,
}

/// <summary>What one player does in one tick: it drives the hero, and travels to the other players as its difference to the last one.</summary>
public sealed class InputInfo
{
    private const float SameDirection = 1e-10f;

    public int[] _buttonStatus { get; set; } = [];
    /// <summary>Ticks since the one in which a button went down.</summary>
    public float[] _pressTimer { get; set; } = [];
    public VInt2[] _analogStickValue { get; set; } = [];
    public byte TouchChainCount;
    public Vector3 ShootDir, UpdatePos;
    public bool bLockInput;
    public int nRecordNO;
    public VcSyncData? tVcSyncData;

    public InputInfo() => ResetInput();

    /// <summary>Lets go of everything. Whoever still holds the old lists keeps them as they were.</summary>
    public void ResetInput()
    {
        _buttonStatus = new int[(int)ButtonId.MAX_BUTTON_ID];
        _pressTimer = new float[(int)ButtonId.MAX_BUTTON_ID];
        _analogStickValue = new VInt2[(int)AnalogSticks.MAX_ANALOGSTICKS];
    }

    /// <summary>Moves a button on by one tick, in which something pressed it or nothing did.</summary>
    public void Step(ButtonId btnID, bool active)
    {
        ref int status = ref _buttonStatus[(int)btnID];
        ref float timer = ref _pressTimer[(int)btnID];
        bool wasDown = status is (int)ButtonStatus.PRESSED or (int)ButtonStatus.HELD;
        if (!active) timer = 0;
        else if (wasDown) timer++;
        status = (int)(active ? wasDown ? ButtonStatus.HELD : ButtonStatus.PRESSED : wasDown ? ButtonStatus.RELEASED : ButtonStatus.NONE);
    }

    /// <summary>Records may be missed. Whoever has let go of a button meanwhile does it now, or he would walk on for ever; whoever holds one presses it. How long he has held it doesn't travel, but for the jump.</summary>
    public void NoticeSince(InputInfo before)
    {
        for (int i = 0; i < _buttonStatus.Length; i++)
        {
            ref int status = ref _buttonStatus[i];
            bool wasDown = (ButtonStatus)before._buttonStatus[i] is ButtonStatus.PRESSED or ButtonStatus.HELD;
            if (wasDown && status == (int)ButtonStatus.NONE) status = (int)ButtonStatus.RELEASED;
            else if (!wasDown && status == (int)ButtonStatus.HELD) status = (int)ButtonStatus.PRESSED;
            if (i != (int)ButtonId.JUMP) _pressTimer[i] = status == (int)ButtonStatus.HELD ? before._pressTimer[i] + Math.Max(1, nRecordNO - before.nRecordNO) : 0;
        }
    }

    /// <summary>Finds what a newer record has that this one, the last one sent, has not. The position always goes along.</summary>
    public void MakeRuntimeDiff(InputInfo newer, out int inputMask, out int syncMask)
    {
        RuntimeSyncInputData mask = RuntimeSyncInputData.RUNTIME_UPDATE_POS;
        if (!_buttonStatus.AsSpan().SequenceEqual(newer._buttonStatus)) mask |= RuntimeSyncInputData.RUNTIME_BUTTON_STATUS;
        if (!_pressTimer.AsSpan().SequenceEqual(newer._pressTimer)) mask |= RuntimeSyncInputData.RUNTIME_PRESSTIMER;
        if (!_analogStickValue.AsSpan().SequenceEqual(newer._analogStickValue)) mask |= RuntimeSyncInputData.RUNTIME_ANALOGSTICK_VALUE;
        if (TouchChainCount != newer.TouchChainCount) mask |= RuntimeSyncInputData.RUNTIME_TOUCHCHAIN_COUNT;
        if (Vector3.DistanceSquared(ShootDir, newer.ShootDir) >= SameDirection) mask |= RuntimeSyncInputData.RUNTIME_SHOOT_DIR;
        if (bLockInput != newer.bLockInput) mask |= RuntimeSyncInputData.RUNTIME_LOCK_INPUT;
        if (nRecordNO != newer.nRecordNO) mask |= RuntimeSyncInputData.RUNTIME_RECORD_NO;
        syncMask = (tVcSyncData ??= new()).MakeRuntimeDiff(newer.tVcSyncData ??= new());
        if (syncMask != 0) mask |= RuntimeSyncInputData.RUNTIME_VCSYNCDATA;
        inputMask = (int)mask;
    }

    /// <summary>Writes the parts that the mask names. Of the timers only the jump's travels, of places and directions only x and y.</summary>
    public void RecordByRuntimeDiff(BinaryWriter writer, int inputMask, int syncMask)
    {
        var mask = (RuntimeSyncInputData)inputMask;
        writer.Write(inputMask);
        if ((mask & RuntimeSyncInputData.RUNTIME_BUTTON_STATUS) != 0)
            foreach (int status in _buttonStatus) writer.Write(unchecked((byte)status));
        if ((mask & RuntimeSyncInputData.RUNTIME_PRESSTIMER) != 0) writer.WriteExFloat(_pressTimer[(int)ButtonId.JUMP]);
        if ((mask & RuntimeSyncInputData.RUNTIME_ANALOGSTICK_VALUE) != 0)
            foreach (VInt2 stick in _analogStickValue)
            {
                writer.Write(stick.x);
                writer.Write(stick.y);
            }
        if ((mask & RuntimeSyncInputData.RUNTIME_TOUCHCHAIN_COUNT) != 0) writer.Write(TouchChainCount);
        if ((mask & RuntimeSyncInputData.RUNTIME_SHOOT_DIR) != 0) Write(writer, ShootDir);
        if ((mask & RuntimeSyncInputData.RUNTIME_UPDATE_POS) != 0) Write(writer, UpdatePos);
        if ((mask & RuntimeSyncInputData.RUNTIME_LOCK_INPUT) != 0) writer.Write(bLockInput);
        if ((mask & RuntimeSyncInputData.RUNTIME_RECORD_NO) != 0) writer.Write(nRecordNO);
        if ((mask & RuntimeSyncInputData.RUNTIME_VCSYNCDATA) != 0) (tVcSyncData ??= new()).RecordByRuntimeDiff(writer, syncMask);
    }

    /// <summary>Brings this record up to date by a difference; what it doesn't carry stays.</summary>
    public void CombineRuntimeDiff(BinaryReader reader)
    {
        var mask = (RuntimeSyncInputData)reader.ReadInt32();
        if ((mask & RuntimeSyncInputData.RUNTIME_BUTTON_STATUS) != 0)
            for (int i = 0; i < _buttonStatus.Length; i++) _buttonStatus[i] = reader.ReadByte();
        if ((mask & RuntimeSyncInputData.RUNTIME_PRESSTIMER) != 0) _pressTimer[(int)ButtonId.JUMP] = reader.ReadExFloat();
        if ((mask & RuntimeSyncInputData.RUNTIME_ANALOGSTICK_VALUE) != 0)
            for (int i = 0; i < _analogStickValue.Length; i++) _analogStickValue[i] = new(reader.ReadInt32(), reader.ReadInt32());
        if ((mask & RuntimeSyncInputData.RUNTIME_TOUCHCHAIN_COUNT) != 0) TouchChainCount = reader.ReadByte();
        if ((mask & RuntimeSyncInputData.RUNTIME_SHOOT_DIR) != 0) Read(reader, ref ShootDir);
        if ((mask & RuntimeSyncInputData.RUNTIME_UPDATE_POS) != 0) Read(reader, ref UpdatePos);
        if ((mask & RuntimeSyncInputData.RUNTIME_LOCK_INPUT) != 0) bLockInput = reader.ReadBoolean();
        if ((mask & RuntimeSyncInputData.RUNTIME_RECORD_NO) != 0) nRecordNO = reader.ReadInt32();
        if ((mask & RuntimeSyncInputData.RUNTIME_VCSYNCDATA) != 0) (tVcSyncData ??= new()).CombineRuntimeDiff(reader);
    }

    /// <summary>Copies everything into another record, which keeps its own lists.</summary>
    public void CopyTo(InputInfo target)
    {
        _buttonStatus.CopyTo(target._buttonStatus, 0);
        _pressTimer.CopyTo(target._pressTimer, 0);
        _analogStickValue.CopyTo(target._analogStickValue, 0);
        (target.ShootDir, target.UpdatePos) = (ShootDir, UpdatePos);
        (target.bLockInput, target.nRecordNO, target.TouchChainCount) = (bLockInput, nRecordNO, TouchChainCount);
        (target.tVcSyncData ??= new()).TakeOver(tVcSyncData);
    }

    private static void Write(BinaryWriter writer, Vector3 value)
    {
        writer.WriteExFloat(value.X);
        writer.WriteExFloat(value.Y);
    }

    private static void Read(BinaryReader reader, ref Vector3 value) => (value.X, value.Y) = (reader.ReadExFloat(), reader.ReadExFloat());
}
