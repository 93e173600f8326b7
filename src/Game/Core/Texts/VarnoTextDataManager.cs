namespace Varno.Game;

/// <summary>The text tables as texts in all languages by key.</summary>
public sealed class VarnoTextDataManager : ManagedSingleton<VarnoTextDataManager>
{
    private bool _initialized;

    static VarnoTextDataManager() => Statics.OnReset(() => Reader = null);

    /// <summary>Where the tables come from.</summary>
    public static TemDataReader? Reader { get; set; }

    public Dictionary<string, LOCALIZATION_TABLE> LOCALIZATION_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> SKILLTEXT_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> CHARATEXT_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> WEAPONTEXT_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> CARDTEXT_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> SKINTEXT_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> ITEMTEXT_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> EQUIPTEXT_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> DISCTEXT_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> SCENARIOTEXT_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> STAGETEXT_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> MISSIONTEXT_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> MAILTEXT_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> HOWTOGETTEXT_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> RECORDTIP_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> RANDOMNAME_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> TIP_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> WANTEDTEXT_TABLE_DICT { get; private set; } = [];
    public Dictionary<string, LOCALIZATION_TABLE> AREATEXT_TABLE_DICT { get; private set; } = [];

    /// <summary>Builds all maps; a second call without <see cref="Reset"/> changes nothing.</summary>
    public override void Initialize()
    {
        if (_initialized) return;
        TemDataReader reader = Reader ?? throw new InvalidOperationException("the tables have no reader");
        LOCALIZATION_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "LOCALIZATION_TABLE");
        SKILLTEXT_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "SKILLTEXT_TABLE");
        CHARATEXT_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "CHARATEXT_TABLE");
        WEAPONTEXT_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "WEAPONTEXT_TABLE");
        CARDTEXT_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "CARDTEXT_TABLE");
        SKINTEXT_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "SKINTEXT_TABLE");
        ITEMTEXT_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "ITEMTEXT_TABLE");
        EQUIPTEXT_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "EQUIPTEXT_TABLE");
        DISCTEXT_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "DISCTEXT_TABLE");
        SCENARIOTEXT_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "SCENARIOTEXT_TABLE");
        STAGETEXT_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "STAGETEXT_TABLE");
        MISSIONTEXT_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "MISSIONTEXT_TABLE");
        MAILTEXT_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "MAILTEXT_TABLE");
        HOWTOGETTEXT_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "HOWTOGETTEXT_TABLE");
        RECORDTIP_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "RECORDTIP_TABLE");
        RANDOMNAME_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "RANDOMNAME_TABLE");
        TIP_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "TIP_TABLE");
        WANTEDTEXT_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "WANTEDTEXT_TABLE");
        AREATEXT_TABLE_DICT = reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", "AREATEXT_TABLE");
        _initialized = true;
    }

    /// <summary>Lets the next <see cref="Initialize"/> build anew; until then the old maps serve.</summary>
    public override void Reset() => _initialized = false;

    public override void Dispose() { }
}
