namespace Varno.Battle;

/// <summary>Builds a hero: loads, assembles, equips.</summary>
public partial class PlayerBuilder : Component
{
    public class PlayerBuildParam
    {
        public string sPlayerID = "", sPlayerName = "";
        public int CharacterID, CharacterSkinID;
        public int[] WeaponList = [], WeaponChipList = [], SkillLv = [], EnhanceEXIndex = [];
        public FinalStrikeInfo?[] FSkillList = [];
        public WeaponStatus? mainWStatus, subWStatus, chipStatus;
        public PlayerStatus? tPlayerStatus;
        public RefPassiveskill? tRefPassiveskill;
        public CharacterDirection tSetCharacterDir;
        public NetControllerSetting? netControllerSetting;
    }
    public bool CreateAtStart, IsLocalPlayer, IsJustNPC, bShowStartEffect;
    public string uid = "";
    public PlayerBuildParam SetPBP = null!;
    public void CreatePlayer(CallbackObjs? pCallBack) => Later.Call();

    /// <summary>Builds the local player's hero as the player has set him up.</summary>
    public static void BuildLocal(Vector3 place, CharacterDirection facing, bool showsArrival) => Later.Call();
}
