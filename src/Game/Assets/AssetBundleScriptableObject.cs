using System.Globalization;

namespace Varno.Game;

/// <summary>Where in the bundles everything lies, and how icon keys and rarities become names.</summary>
public sealed class AssetBundleScriptableObject : Singleton<AssetBundleScriptableObject>
{
    public const string CONFIG_NAME = "abconfig";

    public readonly int m_retryCountMax = 20;
    public readonly float m_retryTime = 1;
    public readonly string m_bundlePath = "AssetBundlesEncrypt/Android/", m_uiPath = "ui/";
    public readonly string m_iconSkillPath = "texture/2d/icon/skill", m_iconWeapon = "texture/2d/icon/weapon", m_iconChip = "texture/2d/icon/chip", m_iconEquip = "texture/2d/icon/equip", m_iconCharacter = "texture/2d/icon/character", m_iconBossHead = "texture/2d/icon/bosshead",
        m_iconStageBg = "texture/2d/stage/icon", m_iconShowcase = "texture/2d/icon/showcase", m_stageBg = "texture/2d/stage/sbg",
        m_iconCard = "texture/2d/icon/card/", m_iconSkillPathNew = "texture/2d/icon/new_skill/",
        m_iconSignPathNew = "texture/2d/icon/new_sign/", m_iconItemPathNew = "texture/2d/icon/new_item/";
    public readonly string m_prefabEnemy = "prefab/enemy/", m_newmodel_weapon = "newmodel/weapon/", m_modelCharacter = "model/character/";
    public readonly string m_texture_ui_common = "texture/2d/ui/+ui_common", m_texture_ui_sub_common = "texture/2d/ui/+ui_subcommon",
        m_texture_ui_hometop = "texture/2d/ui/ui_hometop", m_texture_2d_stand_st = "texture/2d/stand/{0}", m_texture_scenario = "texture/2d/scenario/{0}",
        m_texture_ui_chat_path = "texture/2d/ui/ui_chat/",
        m_texture_loading = "texture/2d/loading", m_skeletal_chdb = "skeletal/{0}_db";

    public readonly string m_icon_card_l_format = "card_patch{0}_large", m_icon_card_s_format = "card_patch{0}_small",
        m_chat_pkg_icon_format = "E_ICON_X{0:00}", m_chat_emotion_icon_format = "E_TEXTURE_X{0:00}_{1:000}";

    /// <summary>The frame of a large card.</summary>
    public (string Bundle, string Name) GetCardFrame(int rare) => (m_iconCard + "card_frames", "card_frame_" + RareIntToStr(rare));
    /// <summary>The cards of one patch, in one of the two sizes.</summary>
    public string GetIconCard(string format, int patch) => m_iconCard + string.Format(CultureInfo.InvariantCulture, format, patch);
    public string GetIconCharacter(string key) => ByParts(key, 3, m_iconCharacter, p => $"{m_iconCharacter}/{p[1]}/{Two(p[2])}");
    public string GetIconSkill(string key) => ByParts(key, 3, m_iconSkillPath, p => $"{m_iconSkillPathNew}{p[1]}/{Two(p[2])}");
    public string GetIconSign(string key) => ByParts(key, 4, m_iconSkillPath, p => $"{m_iconSignPathNew}{Two(p[2][Math.Min(1, p[2].Length)..])}/{Two(p[3])}");
    public string GetIconItem(string key) => ByParts(key, 3, m_iconSkillPath, p => m_iconItemPathNew + p[1]);
    public string GetShowcase(string key) => ByParts(key, 3, m_iconShowcase, p => p[1] is "skill" or "ps" ? $"{m_iconShowcase}/{p[1]}/{Two(p[2])}" : $"{m_iconShowcase}/{p[1]}");

    /// <summary>The bundle of a package of chat pictures.</summary>
    public string GetEmotionPkgBundle(int pkgId) => m_texture_ui_chat_path + string.Format(CultureInfo.InvariantCulture, m_chat_pkg_icon_format, pkgId);
    /// <summary>One picture of a package.</summary>
    public string GetEmotionTextureName(int pkgId, int textureId) => string.Format(CultureInfo.InvariantCulture, m_chat_emotion_icon_format, pkgId, textureId);

    private static string ByParts(string key, int least, string otherwise, Func<string[], string> make) => key.Split('_') is var parts && parts.Length >= least ? make(parts) : otherwise;

    private static string Two(string part) => part[..Math.Min(2, part.Length)];

    public string GetIconRareBg(int rare) => "ui_iconsource_bg_" + RareIntToStr(rare);
    public string GetIconRareBgSmall(int rare) => GetIconRareBg(rare) + "_small";
    public string GetIconRareFrameSmall(int rare) => "ui_iconsource_frame_" + RareIntToStr(rare);

    public static string RareIntToStr(int rare) => rare switch { 2 => "C", 3 => "B", 4 => "A", 5 => "S", 6 => "SS", _ => "D" };
}
