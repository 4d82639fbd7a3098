import Orvo.Settings
import Orvo.Ui

// The consents that the user has given. Only the consent to commercial e-mails can be withdrawn.
ServiceConsents {
    id: root

    required property AccountSettingsCubit cubit

    terms: cubit.state.requiredConsent
    privacy: cubit.state.requiredConsent
    marketing: cubit.state.commercialConsent
    marketingAction: () => root.cubit.toggleCommercialConsent()
}
