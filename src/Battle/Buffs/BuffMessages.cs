using System.Globalization;

namespace Varno.Battle;

/// <summary>Tells other players of buffs and gauges on fighters that aren't theirs alone, and hears of them.</summary>
public static class BuffMessages
{
    /// <summary>Without an id it tells that the fighter resisted.</summary>
    internal static void TellAdded(PerBuffManager buffs, in BuffGift gift)
    {
        if (IsAlone(buffs)) return;
        Send(FighterWord.BuffAdded, FormattableString.Invariant($"{buffs.SOB!.sNetSerialID},{gift.Id},{gift.Attack},{gift.MaxHp},{gift.SkillId},{gift.Adder}"));
    }

    internal static void TellGauge(PerBuffManager buffs, int points)
    {
        if (!IsAlone(buffs)) Send(FighterWord.Gauge, FormattableString.Invariant($"{buffs.SOB!.sNetSerialID},{points}"));
    }

    internal static void TellRemoved(PerBuffManager buffs, int id)
    {
        if (!IsAlone(buffs)) Send(FighterWord.BuffRemoved, FormattableString.Invariant($"{buffs.SOB!.sNetSerialID},0,{id}"));
    }

    internal static void TellMarkRemoved(PerBuffManager buffs, int id, string adder)
    {
        if (!IsAlone(buffs)) Send(FighterWord.MarkRemoved, FormattableString.Invariant($"{buffs.SOB!.sNetSerialID},{id},{adder}"));
    }

    private static bool IsAlone(PerBuffManager buffs) => !StageUpdate.gbIsNetGame || buffs.SOB is null;

    private static void Send(FighterWord word, string text) => StageUpdate.Tell(word, text, evenAsGuest: true);

    /// <summary>Among friends everybody may help heroes and weaken foes. All else a player says of his own hero, and who leads of foes.</summary>
    private static bool MaySay(FighterWord key, StageObjBase target, ReadOnlySpan<int> told)
    {
        if (StageRun.Current.IsPvp || (target is VarnoCharacter hero ? StageUpdate.SpeaksFor(hero) : StageUpdate.IsHostSpeaking)) return true;
        bool isFriend = target is not EnemyControllerBase;
        return key switch
        {
            FighterWord.BuffAdded => told[0] <= 0 || IsGood(told[0]) == isFriend,
            FighterWord.BuffRemoved => told[1] > 0 && IsGood(told[1]) != isFriend,
            FighterWord.Gauge => told[0] > 0 == isFriend,
            _ => true,
        };

        static bool IsGood(int buff) => PerBuffManager.RowOf(buff)?.n_EFFECT is <= 100;
    }

    /// <summary>Does what another player tells. False when the message is about something else, or malformed.</summary>
    public static bool Hear(int word, string text)
    {
        var key = (FighterWord)word;
        string[] parts = text.Split(',');
        Span<int> numbers = stackalloc int[4];
        int count = key switch { FighterWord.BuffAdded => 4, FighterWord.Gauge => 1, FighterWord.BuffRemoved => 2, FighterWord.MarkRemoved => 1, _ => -1 };
        bool named = key is FighterWord.BuffAdded or FighterWord.MarkRemoved;
        if (count < 0 || parts.Length < count + (named ? 2 : 1)) return false;
        for (int i = 0; i < count; i++)
            if (!int.TryParse(parts[i + 1], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out numbers[i])) return false;
        if (StageUpdate.GetSOBByNetSerialID(parts[0]) is not { } target) return true;
        if (!MaySay(key, target, numbers)) return true;
        // Who is on fire works out himself what that takes, if nobody says that he has lit it.
        if (key == FighterWord.BuffAdded && StageRun.Current.IsPvp && target is VarnoCharacter { IsLocalPlayer: true } own && StageUpdate.Speaker is { } rival)
            numbers[1] = HitLimit.Bound(numbers[1], rival, own);
        PerBuffManager buffs = target.selfBuffManager;
        string adder = named ? parts[count + 1] : "";
        switch (key)
        {
            case FighterWord.BuffAdded when numbers[0] == 0: target.ShowDamage(0, DamageType.Resist); break;
            case FighterWord.BuffAdded: buffs.AddBuff(numbers[0], numbers[1], numbers[2], numbers[3], adder, PerBuffManager.ADD_BUFF_BIT_PARAM.FromNet | PerBuffManager.ADD_BUFF_BIT_PARAM.playSE); break;
            case FighterWord.Gauge: buffs.AddMeasure(numbers[0]); break;
            case FighterWord.BuffRemoved when numbers[1] == 0: buffs.RemoveBuff((PerBuffManager.BUFF_TYPE)numbers[0]); break;
            case FighterWord.BuffRemoved:
                buffs.CheckDelBuffTrigger(numbers[1], PerBuffManager.DEL_BUFF_TYPE.Removed);
                buffs.RemoveBuffByBuffID(numbers[1]);
                break;
            case FighterWord.MarkRemoved: buffs.RemoveMarkedEffect(numbers[0], adder, fromNet: true); break;
        }
        return true;
    }
}
