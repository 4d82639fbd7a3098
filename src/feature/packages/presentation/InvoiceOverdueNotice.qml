import Orvo.Packages

// For pages that know nothing else of the company's package.
InvoiceOverdueBox {
    property InvoiceOverdueCubit cubit: InvoiceOverdueCubit {}

    overview: cubit.state
}
