using Varno.Game;
using Varno.Game.Heroes;
using Varno.Screens.Heroes;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>Ranks, skills and those who talk. It needs the line "game".</summary>
internal sealed class ShowroomBadges : Component
{
    [Bound] private RankNameStars[] _badges = [];
    [Bound] private CountingText _number = null!;
    [Bound] private SkillButton[] _icons = [], _rows = [];
    [Bound] private SkillButton _card = null!;
    [Bound] private RankScrollCell[] _tiers = [];
    [Bound] private RankRewardScrollCell[] _rewards = [];
    [Bound] private RecordInfoCell[] _team = [];
    [Bound] private StandTalk[] _talks = [];

    protected override void OnStarted()
    {
        foreach ((RankNameStars badge, (int hero, int rank, int stars)) in _badges.Zip([(1, 3, 2), (2, 5, 3), (3, 6, 5)]))
            badge.Setup(rank, Tables.GetHeroName(hero), stars);
        _number.Set(84000);
        _number.Set(128400);
        SkillButton.StatusType[] states = [SkillButton.StatusType.DEFAULT, SkillButton.StatusType.EQUIPPED, SkillButton.StatusType.UNLOCKED, SkillButton.StatusType.LOCKED];
        for (int i = 0; i < _icons.Length; i++)
        {
            // At rest, in use, learned, locked, opening later, chosen, worth a look, unknown.
            _icons[i].Setup(i == 7 ? 0 : 10001 + 100 * (i % 3), 1, i < states.Length ? states[i] : i == 4 ? SkillButton.StatusType.LOCKED : SkillButton.StatusType.DEFAULT, i == 0 ? "12/25" : i == 4 ? "★3" : "");
            _icons[i].SetSelected(i == 5);
            _icons[i].EnableRedDot(i == 6);
        }
        _card.Setup(10101, 12, SkillButton.StatusType.DEFAULT, "12/25");
        _rows[0].Setup(30008, 1, SkillButton.StatusType.LOCKED, Texts.GetStr("DNA_RESEARCH_READY"));
        _rows[1].Setup(0, 1, SkillButton.StatusType.LOCKED, "★5");
        _rows[1].Describe(Texts.GetStr("DNA_UNKNOW_NAME"), "");
        _rows[2].Setup(10221, 1, SkillButton.StatusType.EQUIPPED);
        for (int i = 0; i < _tiers.Length; i++) _tiers[i].SetRankText(i == 0 ? 8 : 4, Texts.GetStr("RESTRICT_PLAYER_RANK", 40 - 20 * i));
        for (int i = 0; i < _rewards.Length; i++) _rewards[i].SetupItem(i < 2 ? 8 : 4, 500 - 100 * i, Data.ITEM_TABLE_DICT[i % 2 == 0 ? VarnoConst.ITEMID_FREE_JEWEL : 200001]);
        _team[0].SetupCharacter(1, 3, 0);
        _team[1].SetupWeapon(1, 2, 0, 0);
        _team[2].SetupWeapon(4, 5, 0, 1);
        _talks[0].ShowTiri();
        _talks[0].Say(Texts.GetStr("BPGUIDE_RANK_S"), 2);
        _talks[1].ShowTiri();
        _talks[1].Say(VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.CHARATEXT_TABLE_DICT, Data.CHARACTER_TABLE_DICT[1].w_TYPETIP));
    }
}
