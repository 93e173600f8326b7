using Varno.Game.Guild;

namespace Varno.Screens.GuildSiege;

/// <summary>The player's own fights with the giant, the newest first.</summary>
public sealed class CrusadeRecordUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_CrusadeRecord");

    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private CrusadeRecordGroup _battleRecordGroup = null!;
    [Bound] private Text _textTotalScore = null!;
    [Bound] private SceneObject emptyNote = null!;

    public override void Setup()
    {
        int count = CrusadeSystem.Instance.BattleRecordListCache.Count;
        emptyNote.IsOn = count == 0;
        _textTotalScore.Value = (CrusadeSystem.Instance.PlayerInfoCache?.Score ?? 0).Grouped();
        scrollRect.Fill(_battleRecordGroup.SceneObject, count);
    }
}

/// <summary>A fight: who was there, with what, and how well it went.</summary>
public sealed class CrusadeRecordGroup : ScrollIndexCallback
{
    [Bound] private RecordInfoCell hero = null!;
    [Bound] private RecordInfoCell[] weapons = [];
    [Bound] private Text _textRecordTime = null!, _textRecordScore = null!;

    public override void ScrollCellIndex(int idx)
    {
        NetCrusadeBattleRecord fight = CrusadeSystem.Instance.BattleRecordListCache[idx];
        _textRecordTime.Value = DateTimeHelper.FromEpochLocalTime(fight.BattleTime).ToFullDateString();
        _textRecordScore.Value = fight.Score.Grouped();
        hero.Show(fight.UseCharacter is not null);
        if (fight.UseCharacter is { } who) hero.SetupCharacter(who.CharacterID, who.Star, who.Skin);
        CrusadeWeaponInfo?[] held = [fight.UseMainWeapon, fight.UseSubWeapon];
        for (int i = 0; i < weapons.Length; i++)
        {
            weapons[i].Show(held[i] is not null);
            if (held[i] is { } weapon) weapons[i].SetupWeapon(weapon.WeaponID, weapon.Star, weapon.Skin, i);
        }
    }
}
