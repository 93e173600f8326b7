
using Varno.Game.Stages;
using Varno.Game.Weapons;

namespace Varno.Game.Rooms;

/// <summary>What players bring into a battle with others, and what they win there.</summary>
public sealed partial class VarnoBattleServerManager
{
    /// <summary>What the stages show beside the battle.</summary>
    public StageUiDataScriptObj tStageUiDataScriptObj { get; } = new();

    /// <summary>The player's score of the season.</summary>
    public int CurrentScore { get; set; }
    /// <summary>The rank that the score stands for; none until it is known.</summary>
    public HUNTERRANK_TABLE? MatchHunterRankTable { get; set; }

    /// <summary>The three heroes of a season match, and the weapons that they share; 0 for their own.</summary>
    public List<int> SeasonCharacterList { get; } = [];
    public int nMainWeaponID { get; set; }
    public int nSubWeaponID { get; set; }
    /// <summary>What happened in a season match and isn't reported yet.</summary>
    public readonly List<SeasonBattleInfoReq> listCmdSeasonBattleInfoReq = [];
    /// <summary>The stage belongs to the Hot Stairs.</summary>
    public bool bTowerBase { get; set; }
    /// <summary>What the challenges open with: Rematch, the Hot Stairs or the Candle Run.</summary>
    public int CurrentChallengeTab { get; set; }

    /// <summary>What a hero's cards grant him; of the player's own when no lists are given.</summary>
    public List<int> GetCharacterCardSkillList(int CharacterID, List<NetCardInfo>? CardInfoList, List<NetCharacterCardSlotInfo>? CharacterCardSlotInfoList)
    {
        return CardInfoList is { } cards && CharacterCardSlotInfoList is { } slots
            ? CardSkills.Of(CharacterID, slots, id => cards.Find(card => card.CardSeqID == id))
            : CardSkills.Of(CharacterID, Net.dicCharacterCardSlotInfo.GetValueOrDefault(CharacterID)?.Values.AsEnumerable() ?? [], id => Net.dicCard.GetValueOrDefault(id)?.netCardInfo);
    }

    /// <summary>Whether the player holds more cards than there is room for; tells it.</summary>
    public bool CheckCardCountMax() => CardAlbum.IsOverfull();
}
