namespace Varno.LocalServer;

/// <summary>Who leads and with what, and the marks of the lessons.</summary>
internal sealed class HeroRules : AnswerRules
{
    public CharacterStandbyRes Answer(CharacterStandbyReq r, Call call)
    {
        if (!call.Player.Heroes.ContainsKey(r.CharacterId)) throw new Refusal(Code.CHARACTER_STANDBY_NO_CHARA);
        call.Info.StandbyChara = r.CharacterId;
        return new() { Code = (int)Code.CHARACTER_STANDBY_SUCCESS, PlayerInfo = call.Info };
    }

    public WeaponWieldRes Answer(WeaponWieldReq r, Call call)
    {
        const int Main = 1;
        if (r.WeaponID != 0 && !call.Player.Weapons.ContainsKey(r.WeaponID)) throw new Refusal(Code.WEAPON_WIELD_NO_WEAPON);
        if (r.WeaponID != 0 && call.Player.Rack.Values.Any(place => place.WeaponID == r.WeaponID)) throw new Refusal(Code.WEAPON_WIELD_BENCH_USED);
        if (r.WeaponID == 0 && r.WieldPart == Main) throw new Refusal(Code.WEAPON_WIELD_MAINWEAPON_EMPTY);
        NetPlayerInfo i = call.Info;
        // A weapon can't be in both hands: the other one takes its place.
        if (r.WieldPart == Main) (i.MainWeaponID, i.SubWeaponID) = (r.WeaponID, i.SubWeaponID == r.WeaponID ? i.MainWeaponID : i.SubWeaponID);
        else
        {
            if (i.MainWeaponID == r.WeaponID && i.SubWeaponID == 0) throw new Refusal(Code.WEAPON_WIELD_MAINWEAPON_EMPTY);
            (i.SubWeaponID, i.MainWeaponID) = (r.WeaponID, i.MainWeaponID == r.WeaponID ? i.SubWeaponID : i.MainWeaponID);
        }
        return new() { Code = (int)Code.WEAPON_WIELD_SUCCESS, PlayerInfo = i };
    }

    public SetTutorialFlagRes Answer(SetTutorialFlagReq r, Call call)
    {
        if (!call.Player.Tutorials.Contains(r.Flag)) call.Player.Tutorials.Add(r.Flag);
        return new() { Flag = r.Flag };
    }

    /// <summary>What a lesson is about is given once.</summary>
    public RetrieveTutorialItemRes Answer(RetrieveTutorialItemReq r, Call call)
    {
        TUTORIAL_TABLE lesson = call.Tables.Of<TUTORIAL_TABLE>().GetValueOrDefault(r.Flag) ?? throw new Refusal(Code.SYSTEM_DIRTY_BLOCKED);
        if (lesson.n_ITEMID == 0 || call.Level < lesson.n_PRE || !call.Player.LessonGifts.Add(r.Flag)) return new();
        return new() { ItemList = [call.Change(lesson.n_ITEMID, lesson.n_ITEMCOUNT)] };
    }
}
