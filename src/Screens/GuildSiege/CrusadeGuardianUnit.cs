using Varno.Game.Guild;
using Varno.Game.Heroes;

namespace Varno.Screens.GuildSiege;

/// <summary>A guard of the giant: how often he has lost, or how long he rests, and how he helps meanwhile.</summary>
public sealed class CrusadeGuardianUnit : Component
{
    private const int Minute = 60;

    [Bound] private Image _imageIcon = null!;
    [Bound] private Text textName = null!, _textLifeInfo = null!, textGift = null!;
    [Bound] private Countdown _textResetCD = null!;
    [Bound] private SceneObject _goBusted = null!, _goSelection = null!, _goBuffApplied = null!;

    private int _index;

    private GuildBossMainUI Page => SceneObject.GetAbove<GuildBossMainUI>()!;

    public void Show(NetCrusadeGuardInfo guard, int index)
    {
        _index = index;
        CrusadeSystem siege = CrusadeSystem.Instance;
        STAGE_TABLE place = Data.STAGE_TABLE_DICT[guard.StageID];
        bool isBeaten = CrusadeSystem.IsBeaten(guard);
        textName.Value = Texts.GetStr("BOSS_NAME_" + place.w_BOSS_INTRO);
        _imageIcon.Load(AssetBundleScriptableObject.Instance.m_iconBossHead, Sieges.Foe(place, Data.MOB_TABLE_DICT.Values)?.s_ICON ?? "", Color.White);
        textGift.Value = Data.SKILL_TABLE_DICT.TryGetValue(place.n_SECRET, out SKILL_TABLE? gift) ? SkillTexts.Tip(gift, 1) : "";
        textGift.Color = Theme.Color(isBeaten ? "mint" : "mist");
        (_goBusted.IsOn, _goSelection.IsOn) = (isBeaten, siege.LastTargetGuardianIndex == index);
        _goBuffApplied.IsOn = siege.LastSelectedGuardianBuffIndex == index;
        _textLifeInfo.Value = isBeaten ? "" : Texts.GetStr("GUILD_SIEGE_BEATEN", guard.Count, VarnoConst.GUILD_CRUSADE_KILLNUM);
        // After the siege nobody gets up any more.
        bool rests = isBeaten && siege.CheckInEventTime();
        _textResetCD.SceneObject.IsOn = rests;
        if (rests) _textResetCD.Begin(guard.KillTime + VarnoConst.GUILD_CRUSADE_KILLTIME * Minute, Page.Renew);
        else _textResetCD.Stop();
    }

    public void OnClickIconButton() => Page.Choose(_index);
}
